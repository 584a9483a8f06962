/*
 * Checks saving to and loading from the slots of a signed-in player by clicking through the list
 * of saved games. Save and Load start the request and press the given buttons, and their callbacks
 * append each status, with any loaded bytes, to one string. AssertTold compares that string and
 * empties it, so each check covers only what came since the last one.
 */
using Ironvale.Players;
using Ironvale.Services;
using Ironvale.Tests.UI;

namespace Ironvale.Tests.Services;

public sealed class SavedGameTests : ScreenTest
{
    private readonly GPGGameSave saves = new();
    private string told = "";

    [Fact]
    public void A_saved_game_continues_in_the_slot_that_the_player_chooses()
    {
        Save("", 1, 1);
        AssertTold("InternalError "); // no player is signed in
        SignIn();
        Save("", 1, 10, "New");
        Save("", 2, 20, "Choose"); // adds 2 to the data in the slot
        Load("", "Choose");
        Load("", "Close");
        AssertTold("Success Success Success:1,2 InternalError: ");
        Save("", 9, 30, "Delete", "First", "Close");
        // The only slot was deleted above, so the list must have nothing left to choose.
        Load("");
        Assert.Throws<InvalidOperationException>(() => FindShown("Choose"));
    }

    [Fact]
    public void A_slot_keeps_the_game_with_the_longest_playing_time()
    {
        SignIn();
        Save("other", 9, 5);
        Save("other", 8, 4); // from a device on which less was played
        Load("other");
        Load("missing");
        // The save with 4 minutes reports success, yet the load still returns 9 from the one with
        // 5 minutes. An unknown name gives BadInput.
        AssertTold("Success Success Success:9 BadInput: ");
    }

    [Fact]
    public void The_list_to_load_from_changes_nothing_and_closes_when_the_player_clicks_beside_it()
    {
        SignIn();
        Save("", 1, 1, "New");
        Load("");
        Assert.Throws<InvalidOperationException>(() => FindShown("New"));
        Assert.Throws<InvalidOperationException>(() => FindShown("Delete"));
        // This point lies on the window and must not close it; the next one lies beside it.
        Click(new Vector2(640, 600));
        Assert.Equal("SavedGames", CurrentPanel);
        Click(new Vector2(60, 360));
        Assert.Equal("Main", CurrentPanel);
        AssertTold("Success InternalError: ");
    }

    private static void SignIn()
    {
        // A new account name for each run keeps slots from other tests out of the list.
        StartOptions.Read(["-account", $"Ana{Guid.NewGuid()}"]);
        new SceneObject("Accounts").Add<SocialManager>();
        GamesService.Authenticate(silent: true, static _ => { });
        GameLoop.StepFor(0.1);
    }

    private void Save(string name, byte data, int minutes, params string[] clicks)
    {
        // The new byte is appended to what the slot holds, so a load shows which saves were
        // combined. An empty slot may pass null.
        saves.SaveToCloud(
            name, "test", TimeSpan.FromMinutes(minutes), held => [.. held ?? [], data], status => told += $"{status} ");
        Press(clicks);
    }

    private void Load(string name, params string[] clicks)
    {
        saves.LoadFromCloud(name, (status, data) => told += $"{status}:{string.Join(',', data ?? [])} ");
        Press(clicks);
    }

    private void Press(string[] clicks)
    {
        // Lets the list open before the first click; the wait after each click does the same for
        // the next window.
        GameLoop.StepFor(0.5);
        foreach (var button in clicks)
        {
            Click(button);
            GameLoop.StepFor(0.5);
        }
    }

    private void AssertTold(string expected)
    {
        Assert.Equal(expected, told);
        told = "";
    }
}
