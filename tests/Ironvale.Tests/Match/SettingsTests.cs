/*
 * Checks how GameSettings draws a random multiplayer map and how it records the map and mode of
 * the next match. Each test fills its own settings from the map lists, so no battle has to run;
 * the constructor registers the scenes beforehand. Offered gives the maps that a draw is expected
 * to reach, and the tests of random draws compare what they collected with it.
 */
using Ironvale.Content.Maps;
using Ironvale.Content.Rules;
using Ironvale.Content.Scenes;
using Ironvale.Match;

namespace Ironvale.Tests.Match;

public class SettingsTests : GameTest
{
    public SettingsTests() => GameScenes.Register();

    [Fact]
    public void Random_maps_differ_from_the_one_before_and_leave_none_out()
    {
        var settings = new SceneObject("settings").Add(new GameSettings
        {
            multiPlayerMapList = MapEntry.Read("Maps/multiplayer.json"),
        });
        HashSet<string> seen = [];
        var last = "";
        // The last check fails if even one offered map was never drawn, so the number of draws has
        // to stay large compared with the length of the list.
        for (var i = 0; i < 60; i++)
        {
            var next = settings.GetRandomMultiplayerScene(except: last);
            Assert.NotEqual(last, next);
            seen.Add(last = next);
        }
        Assert.Equal(Offered(settings).Select(static map => map.sceneName).Order(), seen.Order());
    }

    [Fact]
    public void Beginners_fight_on_open_land()
    {
        var settings = new SceneObject("settings").Add(new GameSettings
        {
            multiPlayerMapList = MapEntry.Read("Maps/multiplayer.json"),
        });
        // This query is lazy: the forty draws happen while Distinct reads it in the assertion, and
        // reading it a second time would draw again.
        var seen = Enumerable.Range(0, 40).Select(_ => settings.GetRandomMultiplayerScene(onOpenLand: true));
        Assert.Equal(
            Offered(settings).Where(static map => map.isOpen).Select(static map => map.sceneName).Order(), seen.Distinct().Order());
    }

    [Fact]
    public void The_next_match_has_its_own_map_and_mode_whatever_was_played_before()
    {
        var settings = new SceneObject("settings").Add(new GameSettings
        {
            modeList = ModeEntry.ReadAll(),
            multiPlayerMapList = MapEntry.Read("Maps/multiplayer.json"),
            singlePlayerMapList = MapEntry.Read("Maps/singleplayer.json"),
        });
        // The second round runs the single player setup after a multiplayer one, so it shows that
        // mode index 1 goes back to -1, just as map index 2 does in the other direction.
        for (var i = 0; i < 2; i++)
        {
            settings.SetupSinglePlayer(2, settings.modeList[0]);
            Assert.Equal((true, false, 2, -1), Describe());
            Assert.Same(settings.singlePlayerMapList[2], settings.map);
            settings.SetupMultiPlayer("LanternBay", MatchGame.Create() with { ModeIndex = 1 });
            Assert.Equal((false, true, -1, 1), Describe());
            Assert.Same(settings.multiPlayerMapList.FindByScene("LanternBay"), settings.map);
        }
        // A level between two battles doesn't bring the same map back.
        settings.SetupSinglePlayer(2, settings.modeList[0]);
        Assert.Equal("LanternBay", settings.lastBattleScene);

        (bool, bool, int, int) Describe() =>
            (settings.isSinglePlayer, settings.isMultiplayer, settings.mapIndex, settings.modeIndex);
    }

    /// <summary>
    /// The entry for the random scene is in the list too, but it is no map that a draw may return.
    /// </summary>
    private static IEnumerable<SceneItemDetail> Offered(GameSettings settings) => settings.multiPlayerMapList.itemList
        .Where(static map => map.enabled && map.sceneName != GameConsts.K_RANDOM_SCENE);
}
