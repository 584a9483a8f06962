/*
 * Opens its own connection to the X server and asks it for raw button presses, which arrive
 * wherever the pointer is. The constructor does this once; if any step fails, the display stays or
 * becomes 0 and the counts no longer change. Refresh empties the event queue and passes each
 * button number to Take, which raises the count that Count returns. WindowInput reads the counts
 * before it calls Refresh, so a press is compared with what the window library saw one frame
 * later.
 */
using System.Runtime.InteropServices;

namespace Ironvale.Engine.Input;

/// <summary>
/// Counts mouse clicks by listening to the X server. The window library only tells once per frame whether a button is
/// down, so it misses clicks that are shorter than a frame. On other systems than Linux the counts stay 0.
/// </summary>
internal sealed unsafe partial class ClickCounter
{
    private const int AllMasterDevices = 1;
    private const int GenericEvent = 35;
    private const int RawButtonPress = 15;
    private const int EventSize = 192;

    private readonly int[] counts = new int[3];
    /// <summary>
    /// Zero means that nothing is listened to. The constructor also sets it back to 0 if libXi
    /// turns out to be missing after libX11 has connected.
    /// </summary>
    private readonly nint display;
    private readonly int extension;

    public ClickCounter()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            display = XOpenDisplay(null);
            if (display == 0)
                return;
            var major = 2;
            var minor = 2;
            // The two calls signal success in opposite ways: the first returns 0 if the extension
            // is absent, the second returns 0 if the version is supported. The number stored in
            // the extension field later identifies this extension's events.
            if (XQueryExtension(display, "XInputExtension", out extension, out _, out _) == 0
                || XIQueryVersion(display, ref major, ref minor) != 0)
            {
                display = 0;
                return;
            }
            // Bit n of the mask selects event type n, so 1 << 15 asks for raw presses and nothing
            // else.
            var bits = 1 << RawButtonPress;
            var mask = new EventMask { Device = AllMasterDevices, Length = sizeof(int), Bits = (nint)(&bits) };
            XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
            XFlush(display);
        }
        catch (DllNotFoundException)
        {
            // The X libraries are missing. Then short clicks can be lost in long frames, but everything else works.
            display = 0;
        }
    }

    /// <summary>The number of presses since the program started, anywhere on the screen.</summary>
    public int Count(MouseButton button) => counts[(int)button];

    public void Refresh()
    {
        if (display == 0)
            return;
        var happened = stackalloc byte[EventSize];
        // XNextEvent would block on an empty queue, so it is only called while events are pending.
        while (XPending(display) > 0)
        {
            XNextEvent(display, happened);
            var cookie = (Cookie*)happened;
            // XGetEventData comes last because data that it has fetched must be freed, and the
            // continue skips that.
            if (cookie->Type != GenericEvent || cookie->Extension != extension || XGetEventData(display, cookie) == 0)
                continue;
            // The button is read before the next call frees the data.
            Take(((RawEvent*)cookie->Data)->Button);
            XFreeEventData(display, cookie);
        }
    }

    private void Take(int number)
    {
        // X numbers the middle button 2 and the right one 3. Wheel steps arrive as buttons from 4
        // up; they become -1 and aren't counted.
        var button = number switch { 1 =>
            MouseButton.Left, 2 => MouseButton.Middle, 3 => MouseButton.Right, _ => (MouseButton)(-1) };
        if (button >= 0)
            counts[(int)button]++;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct EventMask
    {
        public int Device;
        public int Length;
        public nint Bits;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Cookie
    {
        public int Type;
        public nuint Serial;
        public int SendEvent;
        public nint Display;
        public int Extension;
        public int EventType;
        public uint Id;
        public nint Data;
    }

    /// <summary>
    /// Only the beginning of the native structure, up to the button. That is enough because it is
    /// read through a pointer and never allocated here.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct RawEvent
    {
        public int Type;
        public nuint Serial;
        public int SendEvent;
        public nint Display;
        public int Extension;
        public int EventType;
        public nuint Time;
        public int Device;
        public int Source;
        public int Button;
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XQueryExtension(nint display, string name, out int opcode, out int firstEvent, out int firstError);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XPending(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XNextEvent(nint display, byte* happened);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetEventData(nint display, Cookie* cookie);

    [LibraryImport("libX11.so.6")]
    private static partial void XFreeEventData(nint display, Cookie* cookie);

    [LibraryImport("libXi.so.6")]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport("libXi.so.6")]
    private static partial int XISelectEvents(nint display, nint window, EventMask* masks, int count);
}
