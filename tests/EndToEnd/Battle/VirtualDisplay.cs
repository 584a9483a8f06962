using System.Buffers.Binary;
using System.Diagnostics;
using Ironvale.Engine.Graphics;

namespace Ironvale.EndToEnd.Battle;

/// <summary>A virtual screen and keyboard for a program. The test presses the keys and reads the picture.</summary>
public sealed class VirtualDisplay : IDisposable
{
    private readonly Process server;
    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-display").FullName;
    private readonly string name;

    public VirtualDisplay(int width, int height)
    {
        // The display server chooses a free display number and prints it. It keeps the screen's picture in a file.
        server = Process.Start(new ProcessStartInfo("Xvfb",
        [
            "-displayfd",
            "1",
            "-screen",
            "0",
            $"{width}x{height}x24",
            "-fbdir",
            folder,
        ])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        name = ":" + server.StandardOutput.ReadLine();
    }

    public Process Start(string program, params string[] arguments) => Start(program, null, arguments);

    /// <summary>Starts a program on this screen. If a sound device is given, the program's sounds go there.</summary>
    public Process Start(string program, SoundDevice? sound, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { Environment = { ["DISPLAY"] = name } };
        sound?.Connect(start);
        return Process.Start(start)!;
    }

    /// <summary>Presses a key. Names are those of the X window system: "Return", "w", "space".</summary>
    public void Press(string key) => Type("key", key);

    public void Hold(string key) => Type("keydown", key);

    public void Release(string key) => Type("keyup", key);

    /// <summary>Returns the picture that the screen shows now.</summary>
    public Picture Look()
    {
        // A dump of the X window system: numbers of four bytes, the colour table, and for each pixel blue, green, red and an
        // unused byte.
        var dump = File.ReadAllBytes(Path.Combine(folder, "Xvfb_screen0"));
        var picture = new Picture(Number(4), Number(5));
        var start = Number(0) + Number(19) * 12;
        var row = Number(12);
        for (var y = 0; y < picture.Height; y++)
        {
            for (var x = 0; x < picture.Width; x++)
            {
                var pixel = dump.AsSpan(start + y * row + x * 4);
                picture[x, y] = new Rgba(pixel[2], pixel[1], pixel[0], 255);
            }
        }
        return picture;

        int Number(int index) => (int)BinaryPrimitives.ReadUInt32BigEndian(dump.AsSpan(index * 4));
    }

    public void Dispose()
    {
        server.Kill();
        server.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }

    private void Type(params string[] what)
    {
        using var typing = Start("xdotool", what);
        typing.WaitForExit();
    }
}
