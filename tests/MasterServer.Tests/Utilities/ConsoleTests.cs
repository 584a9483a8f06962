/*
 * Tests the console by logging messages and reading back what it shows. One test asks the console
 * for its lines directly; the other steps the game loop, sends simulated input and reads the
 * labels in the scene. Both use the console that the constructor builds, and xUnit runs the
 * constructor anew for each test.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.MasterServer.Tests.Utilities;

public class ConsoleTests : World
{
    private readonly GUIConsole console;

    public ConsoleTests()
    {
        Window.Resize(1280, 720);
        console = new SceneObject("console").Add(new GUIConsole { ShowDateTime = false });
    }

    [Fact]
    public void The_newest_messages_are_kept_and_repeated_ones_can_be_counted()
    {
        console.MaxLogEntries = 4;
        foreach (var text in new[] { "old", "a", "b", "b", "b" })
            Log.Info(text);
        // Five messages exceed the limit of 4, so the oldest, "old", is gone.
        Assert.Equal(["a", "b", "b", "b"], console.Lines().Select(line => line.Text));
        // The display options also apply to messages logged earlier: nothing new is logged from
        // here on.
        console.CollapseDuplicates = true;
        Assert.Equal(["a", "(3): b"], console.Lines().Select(line => line.Text));
        console.ShowDateTime = true;
        Assert.Matches(@"^\d\d:\d\d:\d\d\.\d\d\d \(3\): b$", console.Lines()[1].Text);
    }

    [Fact]
    public void A_key_hides_the_window_and_a_button_empties_it()
    {
        Log.Warning("careful");
        GameLoop.StepFor(0.1);
        Assert.Contains(Labels(), label => label.Text == "careful");

        InputFeed.Click(Scenes.Find("/console/Console/Window/Controls/Clear")!.Require<UiRect>().ScreenArea.Centre);
        GameLoop.StepFor(0.1);
        Assert.DoesNotContain(Labels(), label => label.Text == "careful");

        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.1);
        Assert.Empty(Labels());
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.1);
        Assert.Contains(Labels(), label => label.Text == "Console  (Hit 'Escape' to hide/show)");
    }

    private List<Label> Labels() => console.Object.GetAllInTree<Label>();
}
