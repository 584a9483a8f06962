/*
 * Tests signing in and out, the form for it and the leaderboards, on the game's panels and mostly
 * with the keyboard. Enter sets up an account, or none, as a start of the program would, and
 * returns its SocialManager. Callbacks add their results to the field told, which the tests
 * compare at the end. The signed-in user and the preferences are shared by the tests of this
 * class, so Dispose clears them and several tests sign out first.
 */
using Ironvale.Engine.UI;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.UI;

public sealed class AccountTests : ScreenTest
{
    /// <summary>
    /// Results are appended, so an action that ran twice would read "playedplayed" and fail the
    /// comparison.
    /// </summary>
    private string told = "";

    public override void Dispose()
    {
        GamesService.SignOut();
        Preferences.Delete("FirstLogin");
        Preferences.Delete("SilentLogin");
        base.Dispose();
    }

    [Theory]
    [InlineData("First", "played")] // signs in
    [InlineData("Second", "")]
    public void A_signed_out_player_is_asked_to_sign_in_before_something_that_needs_an_account(string answer, string outcome)
    {
        var account = Enter("Ana");
        account.SignOut(null);
        account.ExecuteActionIfSigned(() => told += "played");
        GameLoop.StepFor(0.5);
        // The action has to wait for the player's answer.
        Assert.Equal("", told);
        Click(answer);
        GameLoop.StepFor(0.5);
        // The outcome serves twice: if the action ran, the player has to be signed in, and if it
        // is empty, signed out.
        Assert.Equal((outcome, outcome.Length > 0), (told, account.authenticated));
        Assert.False(Windows.AnyModalActive());
    }

    [Fact]
    public void Without_a_games_service_no_panel_asks_to_sign_in()
    {
        // Another test may have signed somebody in on this device.
        GamesService.SignOut();
        var account = Enter(null);
        account.ExecuteActionIfSigned(() => told += "played");
        Assert.Equal(Strings.UnableToConnectToGooglePlay, Windows.m_infoPanel!.infoText.Text);
        Click("First");
        Windows.ChangeToUsePanel();
        GameLoop.StepFor(0.5);
        // FindShown throws for something that isn't shown, and here that is the expected result.
        Assert.Throws<InvalidOperationException>(() => FindShown("Login"));
        Assert.Throws<InvalidOperationException>(() => FindShown("Leaderboards"));
        Tap(Engine.Input.Key.Down);
        Assert.Equal(("", "Career"), (told, Focus.Current?.Name));
    }

    [Fact]
    public void A_player_signs_in_with_keys_alone()
    {
        GamesService.SignOut();
        // Set before the user panel opens, where the "Login" button is then expected.
        GamesService.SignInScreen = UISignIn.Ask;
        Enter(null);
        Windows.ChangeToUsePanel();
        GameLoop.StepFor(0.5);
        Tap(Engine.Input.Key.Up);
        GameLoop.StepFor(0.5);
        Assert.Equal("Login", Focus.Current?.Name);
        Tap(Engine.Input.Key.Enter);
        GameLoop.StepFor(0.5);
        // Nothing was clicked, so the form itself has to put the focus on the name field.
        Engine.Input.InputFeed.Type("Maria");
        Tap(Engine.Input.Key.Enter);
        GameLoop.StepFor(1);
        Assert.Equal(("Maria", "User"), (GamesService.User?.Name, CurrentPanel));
    }

    [Fact]
    public void A_player_who_closes_the_form_during_a_sign_in_is_signed_in_with_the_profile_or_not_at_all()
    {
        // Creates Maria's account, so that the form signs in a known player. Her SocialManager is
        // destroyed because Enter adds another one below.
        Enter("Maria").Object.Destroy();
        GamesService.SignOut();
        GamesService.SignInScreen = UISignIn.Ask;
        var account = Enter(null);
        account.SignIn(entered => told += entered);
        GameLoop.StepFor(0.5);
        Engine.Input.InputFeed.Type("Maria");
        Engine.Input.InputFeed.Tap(Engine.Input.Key.Enter);
        while (GamesService.User is null && CurrentPanel != "Main")
        {
            GameLoop.Step();
            // The button can't be used while a sign-in is running. That is the moment to close the
            // form.
            if (!Windows.m_SignInPanel!.Object.Require<UISignIn>().m_Enter.Interactable)
                Windows.PressBackButton();
        }
        // Directly after closing, nothing may be half done: no user, and no answer to the
        // callback.
        Assert.Equal(("Main", null, ""), (CurrentPanel, GamesService.User, told));
        GameLoop.StepFor(1);
        // The sign-in went on in the background. A second later the callback, the user and the
        // profile have to agree.
        Assert.Equal(("True", "Maria", false), (told, GamesService.User?.Name, account.Authenticating));
        Assert.Equal(GamesService.User!.Id, PlayerDataManager.Instance!.CurrentUserID);
    }

    [Fact]
    public void Tab_and_Enter_lead_from_field_to_field_however_fast_the_player_types()
    {
        GamesService.SignOut();
        Enter(null);
        UISignIn.Ask(static _ => { });
        GameLoop.StepFor(0.5);
        var form = Windows.m_SignInPanel!.Object.Require<UISignIn>();
        // Shows the password field by hand, so that there are two fields to move between.
        form.m_Password.Object.Active = true;
        GameLoop.StepFor(0.1);
        // The name gets "Mar" and later "ia", the password "secre" and later "t". Any key handled
        // out of order would mix up the two words.
        Engine.Input.InputFeed.Type("Mar");
        Tap(Engine.Input.Key.Tab);
        // All of this happens in one frame.
        Engine.Input.InputFeed.Type("secre");
        // Shift and Tab lead back to the name. Shift is still down while "ia" is typed and is
        // released before the next Tab, which has to lead forward again.
        Engine.Input.InputFeed.Press(Engine.Input.Key.LeftShift);
        Engine.Input.InputFeed.Tap(Engine.Input.Key.Tab);
        Engine.Input.InputFeed.Type("ia");
        Engine.Input.InputFeed.Release(Engine.Input.Key.LeftShift);
        Engine.Input.InputFeed.Tap(Engine.Input.Key.Tab);
        Engine.Input.InputFeed.Type("t");
        GameLoop.StepFor(0.2);
        Assert.Equal(("Maria", "secret"), (form.m_Name.Text, form.m_Password.Text));
    }

    [Fact]
    public void Escape_closes_the_form_for_signing_in_even_while_the_player_types()
    {
        GamesService.SignOut();
        Enter(null);
        UISignIn.Ask(entered => told += entered);
        GameLoop.StepFor(0.5);
        Engine.Input.InputFeed.Type("Mar");
        // The letters arrive first, so Escape meets a field that is being edited.
        GameLoop.StepFor(0.1);
        Tap(Engine.Input.Key.Escape);
        GameLoop.StepFor(0.5);
        Assert.Equal(("False", "Main"), (told, CurrentPanel));
    }

    [Fact]
    public void Players_find_themselves_on_the_leaderboards()
    {
        // Each player signs in, scores and leaves. The SocialManager is destroyed because the next
        // Enter adds a new one.
        foreach (var (name, score) in ((string, uint)[])[("Otto", 300), ("Ana", 200)])
        {
            Enter(name).Object.Destroy();
            var data = PlayerDataManager.Instance!;
            data.AddCurrencyAndScore(data.GetPlayerData(data.CurrentUserID)!, 0, score, "Round_M", name, autoSave: false);
            GameLoop.StepFor(0.1);
        }
        Enter("Ana");
        Windows.ChangeToUsePanel();
        Click("Leaderboards");
        GameLoop.StepFor(0.3);
        // The second visit shows that opening the panel again neither repeats rows nor loses them.
        for (var visit = 0; visit < 2; visit++)
        {
            var rows = FindShown(Leaderboards.Score).Object.GetAllInTree<UIMatchResult>().Select(static row =>
                (row.m_Name.Text, row.m_Score.Text, row.m_Own.Object.Active));
            // Players from elsewhere may be on the list, so just these two are compared. Otto
            // leads with 300 points, and Ana's row alone is marked as her own.
            Assert.Equal([("Otto", "300", false), ("Ana", "200", true)], rows.Where(static row => row.Item1 is "Otto" or "Ana"));
            Tap(Engine.Input.Key.Escape);
            GameLoop.StepFor(0.5);
            Click("Leaderboards");
            GameLoop.StepFor(0.3);
        }
    }

    /// <summary>
    /// Null starts without an account. The options have to be read before the SocialManager is
    /// added, because it signs in by them. The check at the end lets callers rely on a finished
    /// start.
    /// </summary>
    private static SocialManager Enter(string? name)
    {
        StartOptions.Read(name is null ? [] : ["-account", name]);
        CloudBackend.Start();
        var account = new SceneObject("Accounts").Add<SocialManager>();
        GameLoop.StepFor(0.5);
        Assert.Equal((name is not null, false), (account.authenticated, account.Authenticating));
        return account;
    }
}
