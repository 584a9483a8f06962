/*
 * Checks input that travels through a real window on a virtual display. The test starts a second
 * process under xvfb-run, in which Run opens the window and lets a Player send clicks and keys
 * with xdotool. Player steps the game loop, counts what arrives and describes it in one line,
 * which Run prints and the test compares.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Tests.Platform;

namespace Ironvale.Engine.Tests.Input;

public class WindowInputTests
{
    [ToolFact("xvfb-run", "xdotool")]
    public async Task Clicks_and_keys_shorter_than_a_slow_frame_arrive_two_at_most_and_all_text_does()
    {
        var process = ChildProcess.Start("xvfb-run", "-a", OtherProcess.Program, "-input");
        Assert.Equal(0, await process.Ended.WaitAsync(TimeSpan.FromMinutes(2)));
        // xdotool measures y from the top and the engine from the bottom: in a window 300 high, 50
        // becomes 250 and 10 becomes 290. Nine middle clicks and nine Up keys count as two each.
        Assert.Equal(
            "Left 2 <100, 250>, Right 1 <30, 290>, Middle 2 <30, 290>, B 1, Up 2, text bquick typer|secret words|, wheel 1",
            process.Output.Trim());
    }

    /// <summary>
    /// The main program of the process with the window. The tool xdotool clicks and types into the window, and the program
    /// prints the input that it received.
    /// </summary>
    internal static int Run()
    {
        GameLoop.Begin();
        if (!Window.Open("input", 400, 300))
            return 1;
        var player = new Player();
        player.Do("Left 2", "mousemove", "--window", "%1", "100", "50", "click", "1", "click", "1");
        // In X, button 3 is the right one, and a click of button 4 is a turn of the wheel.
        player.Do("wheel 1", "mousemove", "--window", "%1", "30", "10", "click", "3", "key", "b", "click", "4");
        player.Do("Up 2", [
            "click", "--repeat", "9", "--delay", "0", "2", "key", "--delay", "0", .. Enumerable.Repeat("Up", 9)]);
        // A password manager fills in a form.
        var entries = "quick typer\tsecret words\n".Select(static letter => letter switch
        {
            ' ' => "space",
            '\t' => "Tab",
            '\n' => "Return",
            _ => $"{letter}",
        });
        player.Do("words|", ["key", "--delay", "0", .. entries]);
        Console.WriteLine(player.Noticed);
        return 0;
    }

    private sealed class Player
    {
        /// <summary>
        /// The count sits in an array of one element because the loop in Watch gets copies of the
        /// tuples and could not change a plain number.
        /// </summary>
        private readonly (Control Control, int[] Clicks)[] controls =
            [.. new[]
            {
                Mouse.Get(MouseButton.Left),
                Mouse.Get(MouseButton.Right),
                Mouse.Get(MouseButton.Middle),
                Keyboard.Get(Key.B),
                Keyboard.Get(Key.Up),
            }.Select(c => (c, new int[1]))];
        private readonly Dictionary<Control, Vector2> places = [];
        private string text = "";
        private float wheel;

        /// <summary>
        /// Do searches this text for the input it waits for, so a change of format must be matched
        /// in the calls of Do and in the expected line.
        /// </summary>
        public string Noticed =>
            string.Join(
                ", ",
                controls.Select(c => $"{c.Control} {c.Clicks[0]}{(places.TryGetValue(c.Control, out var at) ? " " + at : "")}"))
            + $", text {text}, wheel {wheel}";

        /// <param name="last">
        /// The last input that is expected. The method waits for it, since a busy machine is slow.
        /// </param>
        /// <param name="what">The commands for xdotool.</param>
        public void Do(string last, params string[] what)
        {
            Watch(5);
            // The loop doesn't step while xdotool runs, so its whole input lands in one slow
            // frame.
            ChildProcess.Start("xdotool", ["search", "--sync", "--onlyvisible", "--name", "^input$", .. what]).WaitForExit();
            // Each try sleeps 12 ms, so the wait gives up after a minute or more and the
            // comparison then shows what is missing.
            for (var tries = 0; !Noticed.Contains(last) && tries < 5000; tries++)
                Watch(1);
            // These frames catch input beyond the expected, such as a third click.
            Watch(8);
        }

        private void Watch(int frames)
        {
            for (; frames > 0; frames--)
            {
                Thread.Sleep(12);
                GameLoop.Step();
                foreach (var (control, clicks) in controls)
                {
                    // Clicks are counted on release, so a press that never ends is missing from
                    // the result.
                    clicks[0] += control.WasReleased ? 1 : 0;
                    if (control.WasPressed && control.Name is not ("B" or "Up"))
                        places[control] = Mouse.Position;
                }
                text += Keyboard.Text;
                // The bar follows the frame's text, so it is in the right place only if the
                // characters typed before Tab or Enter arrive no later than that key.
                if (Keyboard.WasPressed(Key.Tab) || Keyboard.WasPressed(Key.Enter))
                    text += "|";
                wheel += Mouse.Wheel.Y;
            }
        }
    }
}
