/*
 * Leads a new player through the first steps with the keyboard. The long test kills the program
 * after one more press in each run, and then checks that gift and purchases stand in the ledger
 * once. The other two go into the training through BeginTraining, and look at what Enter does
 * after it and what the pause panel says during it.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Tests.Match;
using Ironvale.Tutorial;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Startup;

public class FirstStepsTests : MatchTest
{
    public FirstStepsTests() : base(isNewcomer: true) { }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private static MenuTutorial Tutorial => WindowsManager.Instance!.m_MenuTutorial!;

    /// <summary>In each run the player gets one press further before the program is killed.</summary>
    [Fact]
    public void The_first_steps_go_on_after_every_killed_program_and_everything_is_booked_once()
    {
        // Run 0 gets one press, run 1 two, and so on, until the first steps are finished.
        for (var start = 0; Player.ShowInitialTutorial; start++)
        {
            Assert.True(start < 20, "The first steps don't end.");
            Front.Restart();
            StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
            // The restart may find the first steps finished. The wait for the tutorial below would
            // then have nothing to wait for.
            if (!Player.ShowInitialTutorial)
                break;
            StepUntil(static () => Tutorial.IsShown);
            // The test skips the training.
            if (Tutorial.m_tutorialManager.Shown?.Name == "Training")
                Tutorial.m_tutorialManager.Next();
            // Checked before each press too, because in the main menu Enter starts a battle.
            for (var presses = 0; presses <= start && Player.ShowInitialTutorial; presses++)
            {
                GameLoop.StepFor(1);
                InputFeed.Tap(Key.Enter);
            }
            // Lets the last key press take effect before the program is killed.
            GameLoop.Step();
        }
        Front.Restart();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // The whole ledger in its order: the gift, the vehicle and the mines, with no line
        // repeated by the restarts.
        Assert.Equal(
            ["Tutorial", "Bay - armorcar", "Bay - INC_Mine"],
            Player.GetPlayerData("")!.coinsTransactions.Select(static line => line.source));
        Assert.Equal((200, true), (Player.Currency, Player.SlotsInUse(GameConsts.k_INC_Mine)));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_Enter_that_takes_the_gift_after_the_training_presses_no_button_below_it()
    {
        BeginTraining();
        // Ends the training at once, without playing it.
        GameManager.Instance!.HandleEndGame();
        StepUntil(static () => Tutorial is { IsShown: true, m_tutorialManager.Shown.Name: "Gift" }, 20);
        GameLoop.StepFor(2);
        InputFeed.Tap(Key.Enter);
        GameLoop.StepFor(2);
        // The scene shows that Enter started no battle, and the step "OpenGarage" that it moved
        // the tutorial on by the gift alone.
        Assert.Equal((LobbyManager.lobbyScene, "OpenGarage"), (Scenes.ActiveName, Tutorial.m_tutorialManager.Shown?.Name));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void In_the_first_training_the_pause_does_not_offer_to_shoot_by_click()
    {
        BeginTraining();
        GameLoop.StepFor(1);
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        var hint = WindowsManager.Instance!.currentPanel!.Object.GetInTree<UIControlsHint>()!;
        // The labels are joined in the order of the tree. The end of the text has to name Space
        // for firing, directly before the key for the turret.
        Assert.EndsWith(
            "Space Fire, hold for more range C Turret ahead",
            string.Join(' ', hint.m_Keyboard.GetAllInTree<Label>().Select(static label => label.Text)));
    }

    /// <summary>
    /// Enter accepts the first step, which opens the training. Returns when the match is being
    /// played, so callers can use GameManager.Instance.
    /// </summary>
    private void BeginTraining()
    {
        StepUntil(static () => Tutorial.IsShown);
        GameLoop.StepFor(1);
        InputFeed.Tap(Key.Enter);
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
    }
}
