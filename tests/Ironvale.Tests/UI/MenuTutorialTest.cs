using Ironvale.Profile;
using Ironvale.Tutorial;

namespace Ironvale.Tests.UI;

/// <summary>
/// The base of tests in which a new player follows the tutorial that explains the menus. Its first step, the training, is
/// skipped.
/// </summary>
public abstract class MenuTutorialTest : ScreenTest
{
    protected MenuTutorialTest() : base(isNewcomer: true)
    {
        GameLoop.StepFor(1);
        Assert.Equal("Training", Shown);
        Tutorial.m_tutorialManager.Next();
        GameLoop.StepFor(0.5);
    }

    protected static PlayerDataManager Player => PlayerDataManager.Instance!;

    protected MenuTutorial Tutorial => Windows.m_MenuTutorial!;

    protected string? Shown => Tutorial.IsShown ? Tutorial.m_tutorialManager.Shown?.Name : null;

    protected void Walk(int steps)
    {
        string[] buttons = ["Collect", "Garage", "Continue", "Select"];
        var first = Shown == "OpenGarage" ? 1 : 0;
        foreach (var button in buttons.Skip(first).Take(steps))
        {
            Click(button);
            GameLoop.StepFor(1);
        }
    }
}
