using System.Runtime.InteropServices;
using System.Text;

namespace Ironvale.Engine.Input;

/// <summary>
/// Listens to the keys that the X server sends to the program's window. The window library keeps only a few of each frame, and a
/// password manager types faster. On other systems than Linux nothing is heard.
/// </summary>
internal sealed unsafe partial class TypedKeys
{
    private const int KeyPress = 2;
    private const int KeyPressMask = 1;
    private const int MappingNotify = 34;
    private const int EventSize = 192;
    private const int StateOffset = 80;

    // Control, Alt and the Windows key: with them, a key types nothing.
    private const uint Commands = 1 << 2 | 1 << 3 | 1 << 6;

    // The type of a property that is a number.
    private const nint Cardinal = 6;

    private static readonly Dictionary<nuint, Key> Controls = new()
    {
        [0xFF08] = Key.Backspace, [0xFF09] = Key.Tab, [0xFF0D] = Key.Enter, [0xFF1B] = Key.Escape, [0xFF50] = Key.Home,
        [0xFF51] = Key.Left, [0xFF52] = Key.Up, [0xFF53] = Key.Right, [0xFF54] = Key.Down, [0xFF57] = Key.End,
        [0xFF8D] = Key.PadEnter, [0xFFFF] = Key.Delete, [0xFE20] = Key.Tab,
    };

    private readonly nint display;
    private nint window;

    // Each search for the window takes time. On a desktop that gives the focus to another one, it isn't found.
    private int searchesLeft = 60;

    public TypedKeys()
    {
        if (!OperatingSystem.IsLinux())
            return;
        // Without these libraries, only a part of what is typed very fast is lost.
        if (NativeLibrary.TryLoad("libxkbcommon.so.0", out _) && NativeLibrary.TryLoad("libX11.so.6", out _))
            display = XOpenDisplay(null);
    }

    /// <summary>Whether the key itself is reported, and not the character that it types.</summary>
    public static bool Knows(Key key) => Controls.ContainsValue(key);

    /// <summary>Takes the keys since the last call: characters, and keys that do something in a text field.</summary>
    /// <param name="into">Gets the keys in the order in which they were pressed.</param>
    /// <param name="hasFocus">Whether the program's window has the focus.</param>
    public void Take(List<(Key Key, Rune Character)> into, bool hasFocus)
    {
        if (display == 0)
            return;
        if (hasFocus && window == 0 && searchesLeft-- > 0)
            Follow();
        var happened = stackalloc byte[EventSize];
        while (XPending(display) > 0)
        {
            XNextEvent(display, happened);
            if (*(int*)happened == MappingNotify)
                XRefreshKeyboardMapping(happened);
            if (*(int*)happened != KeyPress || (*(uint*)(happened + StateOffset) & Commands) != 0)
                continue;
            XLookupString(happened, null, 0, out var symbol, 0);
            if (Controls.TryGetValue(symbol, out var key))
                into.Add((key, default));
            else if (xkb_keysym_to_utf32((uint)symbol) is >= ' ' and not 127 and var character && Rune.IsValid(character))
                into.Add((Key.None, new Rune(character)));
        }
    }

    /// <summary>Begins to listen to the window with the focus if it is the program's own.</summary>
    private void Follow()
    {
        XGetInputFocus(display, out var focused, out _);
        // The first two numbers stand for no window and for the one below the mouse.
        if (focused <= 1 || XGetWindowProperty(
            display, focused, XInternAtom(display, "_NET_WM_PID", 0), 0, 1, 0, Cardinal, out _, out _, out var count, out _,
            out var process) != 0 || process == 0)
            return;
        if (count == 1 && *(int*)process == Environment.ProcessId)
        {
            window = focused;
            XSelectInput(display, window, KeyPressMask);
            XFlush(display);
        }
        XFree(process);
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetInputFocus(nint display, out nint window, out int revertTo);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetWindowProperty(
        nint display, nint window, nint property, nint offset, nint length, int delete, nint type, out nint actualType,
        out int format, out nint count, out nint bytesAfter, out nint value);

    [LibraryImport("libX11.so.6")]
    private static partial int XFree(nint data);

    [LibraryImport("libX11.so.6")]
    private static partial int XSelectInput(nint display, nint window, nint mask);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XPending(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XNextEvent(nint display, byte* happened);

    [LibraryImport("libX11.so.6")]
    private static partial int XRefreshKeyboardMapping(byte* happened);

    [LibraryImport("libX11.so.6")]
    private static partial int XLookupString(byte* key, byte* text, int length, out nuint symbol, nint status);

    [LibraryImport("libxkbcommon.so.0")]
    private static partial uint xkb_keysym_to_utf32(uint symbol);
}
