/*
 * Tests sign-in and saved games against a data folder of their own, with no server involved.
 * Requests are answered through callbacks that run in a later GameLoop.Step, so the tests first
 * ask, then step, then look. GameLoop.Begin plays the part of a restart: what is known afterwards
 * must come from the folder.
 */
using Ironvale.Players;

namespace Ironvale.Tests.Players;

/// <summary>The players' service of a device that knows no master server.</summary>
public sealed class OwnServiceTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("services").FullName;
    /// <summary>
    /// Field initializers run before the constructor's body, so this still gets the folder that was
    /// in use before the switch.
    /// </summary>
    private readonly string usual = DataFolder.Path;

    public OwnServiceTests() => DataFolder.Use(folder);

    public override void Dispose()
    {
        GameLoop.Begin(); // closes the file
        DataFolder.Use(usual);
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void A_player_is_known_after_a_restart_until_signing_out()
    {
        Assert.Null(Authenticate());
        StartOptions.Read(["-account", "Ada"]);
        var ada = Authenticate();
        Assert.Equal("Ada", ada?.Name);
        GameLoop.Begin();
        // Without the account option, Ada can only be recognised by what was stored before the
        // restart.
        StartOptions.Read([]);
        Assert.Equal(ada, Authenticate());
        GamesService.SignOut();
        GameLoop.Begin();
        Assert.Null(Authenticate());
        StartOptions.Read(["-account", "Ada"]);
        // The whole user is compared, not just the name, so signing out must not have cost Ada her
        // account.
        Assert.Equal(ada, Authenticate());

        static GamesUser? Authenticate()
        {
            bool? isKnown = null;
            GamesService.Authenticate(silent: true, answer => isKnown = answer);
            Assert.Null(isKnown); // the answer comes in a later frame
            GameLoop.Step();
            Assert.Equal(isKnown, GamesService.User is not null);
            return GamesService.User;
        }
    }

    [Fact]
    public void Of_a_saved_game_the_longer_played_version_is_kept()
    {
        var log = new List<object?>();
        SavedGames.List((status, _) => log.Add(status));
        GameLoop.Step();
        StartOptions.Read(["-account", "Ada"]);
        GamesService.Authenticate(silent: true, _ => { });
        // "first" is committed with 2 hours and then with 1. The second commit also reports
        // success, but the version of 2 hours stays. Five commits and one deletion make the six
        // successes expected below.
        foreach (var (slot, hours) in ((string, int)[])[("first", 2), ("first", 1), ("second", 4), ("third", 3), ("gone", 9)])
            SavedGames.Commit(
                new SavedGame(slot, $"{hours} h", TimeSpan.FromHours(hours), [(byte)hours]), status => log.Add(status));
        SavedGames.Delete("gone", status => log.Add(status));
        SavedGames.Load("first", (_, game) => log.Add(game!.Data.Single()));
        SavedGames.Load("gone", (_, game) => log.Add(game));
        SavedGames.List((_, games) => log.Add(string.Join(", ", games.Select(static game => game.Description))));
        GameLoop.Step();
        Assert.Equal(
            [
                SavedGameStatus.AuthenticationError, .. Enumerable.Repeat<object>(SavedGameStatus.Success, 6), (byte)2, null,
                "4 h, 3 h, 2 h",
            ],
            log);
    }
}
