/*
 * Tests the campaign's panel with the game's own list of levels: a test sets the player's results,
 * opens the panel, picks lands by mouse, key or pad, and reads back the chosen level, its card and
 * the button that starts it. The constructor must first put the settings and the lobby manager in
 * place. Tests that need other results or levels change them before they call Open. The choice is
 * held in a static field and the island's pieces in a static array, so the test that alters the
 * array puts it back.
 */
using System.Globalization;
using Ironvale.Content.Maps;
using Ironvale.Content.Maps.Campaign;
using Ironvale.Content.Panels.Campaign;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.UI;

/// <summary>Tests the campaign's panel, which shows an island with a piece for each level.</summary>
public class CampaignPanelTests : ScreenTest
{
    /// <summary>
    /// Runs before each test and reads the list of levels again, so a test can replace entries in
    /// it.
    /// </summary>
    public CampaignPanelTests()
    {
        GameScenes.Register();
        new SceneObject("Games").Add(new GameSettings { singlePlayerMapList = MapEntry.Read("Maps/singleplayer.json") });
        new SceneObject("Lobbies").Add<LobbyManager>();
    }

    /// <summary>
    /// Relies on the pieces standing in the order of the levels, as the clicks on numbered lands
    /// below do too.
    /// </summary>
    private static string LastLevel => IslandPieces.All[^1].Level;

    private static UIPlaySinglePanel Campaign => UIPlaySinglePanel.Instance!;

    /// <summary>
    /// Needs a chosen land, so it can be read only after the panel has made a choice.
    /// </summary>
    private static string Chosen => UISelecteTerritory.s_lastSelect!.LevelName;

    [Fact]
    public void Only_won_levels_and_the_next_one_can_be_played()
    {
        // The second level is won without its stars, which is enough to open the third, FERRYMAN,
        // but leaves something to earn in the second.
        Win("FIRST_LIGHT", withStars: true);
        Win("HARVEST_ROAD", withStars: false);
        Open();
        Assert.Equal(("FERRYMAN", true), (Chosen, Campaign.m_ButtonContinue.Interactable));
        // Each row holds the land's number, its level, whether it can be played and whether it
        // still shows a reward. Level 1 has nothing left to pay, level 2 still pays for its
        // missing stars, and level 4 is closed because level 3 isn't won.
        foreach (var (level, name, isOpen, pays) in (ReadOnlySpan<(int, string, bool, bool)>)
        [
            (1, "FIRST_LIGHT", true, false), (2, "HARVEST_ROAD", true, true), (4, "RUNAWAY_ORE", false, true),
            (IslandPieces.All.Length, LastLevel, false, true),
        ])
        {
            Click($"Level{level}");
            GameLoop.StepFor(1);
            Assert.Equal(
                (name, isOpen, pays),
                (Chosen, Campaign.m_ButtonContinue.Interactable, Campaign.m_ObjectiveRewardUI.Object.Active));
            // Choosing a land also sets the map in the settings, even when the level is closed.
            Assert.Equal(GameSettings.Instance!.map!.name, Campaign.m_title.Text);
            Assert.Single(Campaign.m_territories, static territory => territory.ActivePin);
            // The card of a closed level names the one before it. The numbers count from 1 and the
            // list from 0, so level 4 looks at index 2, which is the third level.
            if (!isOpen)
                Assert.Contains(GameSettings.Instance.singlePlayerMapList.itemList[level - 2].name, Campaign.m_number.Text);
            // The player's vehicle stands at the chosen level if that is open.
            var player = Scenes.Find("/Island")!.Find("Player")!;
            // The vehicle's position follows the choice even when a closed level hides it.
            Assert.Equal((isOpen, Island.Parking(level - 1)), (player.Active, player.LocalPosition));
        }
        Click("Level2");
        Click("Continue");
        Assert.Equal("Garage", CurrentPanel);
        Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        // Coming back keeps the level that was chosen before the garage, and doesn't jump ahead to
        // FERRYMAN, the next one to win.
        Assert.Equal(("Campaign", "HARVEST_ROAD"), (CurrentPanel, Chosen));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Keys_go_through_the_levels_in_their_order_and_start_one()
    {
        Win("FIRST_LIGHT", withStars: true);
        Win("HARVEST_ROAD", withStars: false);
        Open();
        // The first key only shows where the focus is.
        Tap(Key.Left);
        GameLoop.StepFor(0.5);
        // The walk starts at FERRYMAN, the third level. It also enters the closed fourth level,
        // then steps back, so that Enter finds a level that can be played.
        foreach (var (key, level) in (ReadOnlySpan<(Key, string)>)
        [
            (Key.Left, "HARVEST_ROAD"), (Key.Left, "FIRST_LIGHT"), (Key.Right, "HARVEST_ROAD"), (Key.Right, "FERRYMAN"),
            (Key.Right, "RUNAWAY_ORE"), (Key.Left, "FERRYMAN"),
        ])
        {
            Tap(key);
            Assert.Equal(level, Chosen);
        }
        Tap(Key.Enter);
        Assert.Equal("Garage", CurrentPanel);
    }

    [Fact]
    public void Up_and_down_lead_to_the_land_that_lies_next_on_the_picture()
    {
        Open();
        Tap(Key.Down);
        GameLoop.StepFor(0.5);
        // Counts the lands from which the key leads to another land. Without it, a panel in which
        // Up did nothing would pass, since the loop would skip every land.
        var ways = 0;
        for (var level = 0; level < Island.Places.Length; level++)
        {
            Focus.Set(Campaign.m_territories[level].Object);
            Tap(Key.Up);
            var next = Array.FindIndex(Campaign.m_territories, static one => one.Object == Focus.Current);
            // From the lands at the back, the key leads away from the island.
            if (next < 0)
                continue;
            ways++;
            var (from, to) = (Island.Places[level], Island.Places[next]);
            // A greater Y lies further back on the island. The next land must be behind this one
            // and less than 5.5 to its side.
            Assert.True(to.Y > from.Y && MathF.Abs(to.X - from.X) < 5.5f, $"from level {level + 1} to {next + 1}");
            // The way must work in both directions, so Down has to return to the land where Up
            // began.
            Tap(Key.Down);
            Assert.Same(Campaign.m_territories[level].Object, Focus.Current);
        }
        // The lands lie in four columns.
        Assert.Equal(Island.Places.Length - 4, ways);
    }

    [Fact]
    public void A_level_that_is_still_being_built_says_so_and_is_not_played()
    {
        var levels = GameSettings.Instance!.singlePlayerMapList.itemList;
        // Keeps the id, scene and rules of the first level, so that only the mark for being built
        // sets it apart. With nothing won, this is the level that the panel chooses.
        levels[0] = new SceneItemDetail
        {
            itemId = levels[0].itemId, sceneName = levels[0].sceneName, rulesProcessor = levels[0].rulesProcessor,
            underDevelopment = true,
        };
        Open();
        Click("Continue");
        // The button can be clicked, but it opens a message instead of the garage.
        Assert.Equal(("Campaign", Strings.GetValue("geral.WaitNewStages")), (CurrentPanel, Windows.m_infoPanel!.infoText.Text));
        Assert.True(Windows.AnyModalActive());
    }

    [Fact]
    public void A_player_who_has_won_all_levels_finds_the_last_one_chosen()
    {
        // With no next level to win, the choice falls on the last one, which stays open to be
        // played again.
        foreach (var level in GameSettings.Instance!.singlePlayerMapList.itemList)
            Win(level.itemId, withStars: true);
        Open();
        Assert.Equal((LastLevel, true), (Chosen, Campaign.m_ButtonContinue.Interactable));
    }

    [Fact]
    public void A_level_without_a_piece_of_the_island_ends_the_game_with_its_name()
    {
        string[] levels = [.. IslandPieces.All.Select(static piece => piece.Level)];
        Assert.Contains("EXTRA: the campaign's island has no piece", Check([.. levels, "EXTRA"]));
        // Both levels have a piece here, but they come in the wrong order: after the second level,
        // the first no longer finds one.
        Assert.Contains($"{levels[0]}: the campaign's island has no piece", Check([levels[1], levels[0]]));

        static string Check(string[] levels) =>
            Assert.Throws<ContentException>(() => IslandPieces.Check(levels)).Message;
    }

    [Fact]
    public void A_level_that_is_switched_off_leaves_its_land_empty_and_the_others_in_their_places()
    {
        var levels = GameSettings.Instance!.singlePlayerMapList.itemList;
        // Leaving a level out is allowed, unlike changing the order: the remaining levels still
        // find their pieces.
        IslandPieces.Check(levels.Where(static (level, i) => level.enabled && i != 1).Select(static level => level.itemId));
        levels[1] = new SceneItemDetail { itemId = levels[1].itemId, sceneName = levels[1].sceneName, m_enabled = false };
        Win("FIRST_LIGHT", withStars: true);
        Open();
        // FERRYMAN stays on the third land but shows the number 2, because the numbers count only
        // the levels that are switched on.
        Assert.Equal(("FERRYMAN", "2"), (Chosen, UISelecteTerritory.s_lastSelect!.m_Number.Text));
        // The empty land doesn't react, so the choice stays as it was.
        Click("Level2");
        Assert.Equal("FERRYMAN", Chosen);
        // The first key only gives the focus to the chosen land.
        Tap(Key.Left);
        GameLoop.StepFor(0.5);
        // From the third land, the key passes over the empty second one to the first.
        Tap(Key.Left);
        Assert.Equal("FIRST_LIGHT", Chosen);
    }

    [Fact]
    public void A_piece_outside_the_coast_of_the_island_ends_the_game_with_its_name()
    {
        var last = IslandPieces.All[^1];
        IslandPieces.All[^1] = last with { Place = new(-9, 6) };
        // The exception is caught here so that the next line always restores the piece. The array
        // is static, and a changed place would spoil other tests.
        var fault = Record.Exception(static () => IslandPieces.Check([.. IslandPieces.All.Select(static piece => piece.Level)]));
        IslandPieces.All[^1] = last;
        Assert.Contains($"{LastLevel}: its piece of the campaign's island is outside the coast", fault?.Message);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(1920, 1080)]
    public void A_click_on_a_land_or_its_landmark_chooses_its_level(int width, int height)
    {
        // The sizes include a narrower shape of window, as the place of a land on the screen
        // depends on the island's area.
        Window.Resize(width, height);
        Open();
        var island = FindShown("Island").ScreenArea;
        for (var level = 0; level < Island.Places.Length; level++)
            ClickOn(level, default);
        // The lighthouse, the mill, the log cabin, the radio mast, the peak and the furnace, at some height.
        ClickOn(0, new(-1.3f, 2, 0));
        ClickOn(1, new(0.35f, 1.2f, 0.5f));
        ClickOn(6, new(0.2f, 1, 0.5f));
        ClickOn(7, new(0.95f, 1.55f, 0.75f));
        ClickOn(8, new(0.1f, 1.5f, 0.6f));
        ClickOn(10, new(-0.3f, 1.6f, 0));

        void ClickOn(int level, Vector3 at)
        {
            // Chooses a different land first, so that a click that hits nothing can't pass thanks
            // to an earlier choice.
            UISelecteTerritory.s_lastSelect = Campaign.m_territories[(level + 5) % Island.Places.Length];
            var (x, z) = (Island.Places[level].X, Island.Places[level].Y);
            // A place is flat, so its Y serves as depth here, and the land's height is added. The
            // projected point is then scaled to the island's size on the screen and counted from
            // its centre.
            var seen = Island.Project(at + new Vector3(x, Island.Height, z));
            Click(island.Centre + seen * IslandView.Scale(island.Height));
            Assert.Equal($"Level{level + 1}", UISelecteTerritory.s_lastSelect!.Name);
        }
    }

    [Fact]
    public void The_card_with_a_level_s_result_has_room_for_every_name_in_every_language()
    {
        var card = Windows.m_LevelEndPlayer!.Object.Find("All/Body/Card")!.Require<ColumnLayout>();
        var title = card.Object.Find("Head/Level")!.Require<Label>();
        // The width that is left for text between the paddings of the card.
        var room = card.Rect.Width - card.Padding.Left - card.Padding.Right;
        foreach (var language in Texts.Languages)
        {
            Texts.Choose(language);
            foreach (var level in GameSettings.Instance!.singlePlayerMapList.itemList)
            {
                title.Phrase = Phrase.Of("LevelEndPlayer.msg_stage", level.name);
                // The title is measured without a limit to its width, so a name that would need a
                // second line fails.
                Assert.True(title.Measure().X <= room, $"{title.Text}: {title.Measure().X} of {room}");
            }
        }
    }

    [Fact]
    public void The_card_of_every_level_has_room_for_its_texts_and_rewards_in_every_language()
    {
        Open();
        var card = Campaign.m_CanvasGroupAnime.Object.Require<UiRect>();
        var rewards = Campaign.m_coins.Object.Parent!.Require<UiRect>();
        foreach (var language in Texts.Languages)
        {
            Texts.Choose(language);
            foreach (var territory in Campaign.m_territories)
            {
                // Chosen by a direct call, which also fills the card for levels that can't be
                // played yet.
                territory.SelectMap();
                GameLoop.StepFor(1);
                // The rewards must keep a distance of more than 12 from the card's edge, however
                // much space the texts above take.
                Assert.True(rewards.ScreenArea.Y > card.ScreenArea.Y + 12, $"{language.Code}, {Campaign.m_title.Text}");
                foreach (var text in card.Object.GetAllInTree<Label>())
                {
                    // Measured within the label's own width, so a result beyond it means that the
                    // text doesn't fit even when wrapped.
                    var (room, needs) = (text.Rect.ScreenArea, text.Measure(text.Rect.Width));
                    Assert.True(
                        room.MaxX <= card.ScreenArea.MaxX - 8 && needs.X <= text.Rect.Width + 1,
                        $"{language.Code}, {Campaign.m_title.Text}: {text.Text}");
                }
            }
        }
    }

    [Fact]
    public void The_card_says_what_the_level_and_each_star_still_pay()
    {
        var first = GameSettings.Instance!.singlePlayerMapList.itemList[0].itemId;
        // Two of the three objectives are achieved, so one star is still to be earned.
        PlayerDataManager.Instance!.GetLevelData(first).objectivesAchieved = [true, true, false];
        Open();
        Campaign.m_territories[0].SelectMap();
        GameLoop.StepFor(1);
        // The amount is the part after the last space, and a hidden text counts as 0.
        var coins = Campaign.m_ObjectiveInstances.Take(3).Select(static row => row.m_Coins!)
            .Select(static text => text.Object.Active ? int.Parse(text.Text.Split(' ')[^1], CultureInfo.InvariantCulture) : 0)
            .ToList();
        // The first row still shows coins although its objective is achieved, while the second,
        // also achieved, shows none. The pattern also demands exactly three rows.
        Assert.True(coins is [> 0, 0, > 0], string.Join(", ", coins));
        // The total on the card must equal the sum of its rows.
        Assert.Equal($"{coins.Sum()}", Campaign.m_coins.text.Text);
    }

    [Fact]
    public void A_prize_has_as_many_stars_as_its_level()
    {
        var levels = GameSettings.Instance!.singlePlayerMapList.itemList;
        // Gives the first level two objectives instead of three; the second level keeps its own
        // rules for comparison.
        levels[0] = new SceneItemDetail
        {
            itemId = levels[0].itemId, sceneName = levels[0].sceneName, reward = levels[0].reward,
            rulesProcessor = LevelRules.Make("TwoStars", static () => [new NpcKillLimit(), new DontDie()]),
        };
        Open();
        Assert.Equal((2, 3), (CountStars(0), CountStars(1)));

        static int CountStars(int level)
        {
            Campaign.m_territories[level].SelectMap();
            GameLoop.StepFor(1);
            // Only active images are counted, since the search leaves out inactive ones unless it
            // is told otherwise.
            return Campaign.m_ObjectiveRewardUI.m_Rewards[0].Object.GetAllInTree<Image>().Count(static one => one.Name == "Star");
        }
    }

    [Fact]
    public void The_bumpers_of_a_pad_also_lead_from_level_to_level()
    {
        InputFeed.Attach(Pad);
        Tap(PadControl.DPadDown);
        Open();
        Assert.Equal("FIRST_LIGHT", Chosen);
        // Nothing is won yet, so this leads to a closed level: the bumpers choose such levels too.
        Tap(PadControl.RightBumper);
        var next = Chosen;
        Assert.NotEqual("FIRST_LIGHT", next);
        Tap(PadControl.LeftBumper);
        Assert.NotEqual(next, Chosen);
    }

    /// <summary>
    /// Every test must come through here before it reads the panel; the second gives the panel time
    /// to open and make its first choice.
    /// </summary>
    private void Open()
    {
        Windows.ChangeTo(Windows.m_PlaySinglePanel, saveHistory: true);
        GameLoop.StepFor(1);
    }

    /// <summary>
    /// The first objective makes a level count as won, and the other two are its further stars.
    /// Without them the level is won but still pays.
    /// </summary>
    private static void Win(string level, bool withStars) =>
        PlayerDataManager.Instance!.GetLevelData(level).objectivesAchieved = [true, withStars, withStars];
}
