/*
 * Runs the stage program once in its own process and compares what it printed with the expected
 * texts. The fixture DrawnStage starts the process, reads its output to the end and keeps the
 * lines by name; the tests then merely look names up. A scene is therefore added in two places: a
 * Tell in Stage and a row here with the same name.
 */
using System.Diagnostics;
using Ironvale.Engine.Tests.Platform;

namespace Ironvale.Engine.Tests.Graphics;

/// <summary>Checks what another process, <see cref="Stage"/>, prints about the scenes that it draws in a real window.</summary>
public class PictureTests(PictureTests.DrawnStage stage) : IClassFixture<PictureTests.DrawnStage>
{
    /// <summary>
    /// The first text is the name before the colon in the stage's output, the second the exact text
    /// after it, and the third is used in the message of a failure.
    /// </summary>
    [Theory]
    [InlineData("right", "red 160", "in our left-handed world x points to the right")]
    [InlineData("left", "green", "and to the left what has less of it")]
    [InlineData("nearer", "blue", "z grows with the distance")]
    [InlineData("hidden layer", "black", "the camera's mask leaves layers out")]
    [InlineData("texture", "green 0 255", "a texture is transparent where nothing stands")]
    [InlineData("mark", "red", "marks lie where their objects stand")]
    [InlineData("shadow", "True True", "shadows fall away from the sun, and only there")]
    [InlineData("water", "green blue", "water covers what is painted on a model below it, but no arrow above it")]
    [InlineData("trail", "green green black", "a shell that is fired again draws no line from where the last one ended")]
    [InlineData("old trail", "black", "trails fade")]
    [InlineData("unseen", "0 1 False", "leaving the view is told once")]
    [InlineData("interface", "red mixed black green", "panels run from top to bottom and have round corners")]
    [InlineData("live picture", "green black", "what a camera draws stands upright in a picture")]
    [InlineData("text", "True True", "text covers some of its rectangle, and none beside it")]
    [InlineData("interface garbage", "0", "a steady interface allocates nothing either")]
    [InlineData("garbage", "0", "a steady frame allocates nothing")]
    public void The_window_shows_the_world_as_it_is(string what, string expected, string because) =>
        Assert.True(expected == stage[what], $"{what}: expected {expected}, since {because}, but it was {stage[what]}");

    [Fact]
    public void A_process_without_a_window_runs_the_same_world_and_never_loads_the_drawing_library()
    {
        Assert.Equal("False", stage["library"]);
        // Both runs begin with the same seed and date, so random numbers, particles and physics
        // must end in the same text.
        Assert.Equal(stage["simulation with window"], stage["simulation"]);
    }

    public sealed class DrawnStage
    {
        /// <summary>
        /// A name that is printed twice keeps its last value.
        /// </summary>
        private readonly Dictionary<string, string> lines = [];

        public DrawnStage()
        {
            // Uses a virtual display where there is one, so that no window appears on the user's screen.
            var start = ToolFactAttribute.IsInstalled("xvfb-run")
                ? new ProcessStartInfo("xvfb-run", ["-a", OtherProcess.Program, "-stage"])
                : new ProcessStartInfo(OtherProcess.Program, ["-stage"]);
            start.RedirectStandardOutput = start.RedirectStandardError = true;
            using var process = Process.Start(start)!;
            // Read in the background, because a process that fills the pipe of its errors would
            // wait for a reader while this thread waits for its output.
            var errors = process.StandardError.ReadToEndAsync();
            while (process.StandardOutput.ReadLine() is { } line)
            {
                // Splits at the first ": ", so a value may contain another one. Lines without it,
                // such as messages of a library, are skipped.
                if (line.Split(": ", 2) is [var name, var value])
                    lines[name] = value;
            }
            process.WaitForExit();
            // The stage returns 1 if its window can't be opened. Throwing here fails the tests
            // that use the fixture.
            Assert.True(process.ExitCode == 0, $"The drawing process ended with {process.ExitCode}. {errors.Result}");
        }

        /// <summary>
        /// A scene that printed nothing reads as "missing", which shows up in the failed
        /// comparison.
        /// </summary>
        public string this[string name] => lines.GetValueOrDefault(name, "missing");
    }
}
