/*
 * Plays campaign levels and checks what a newcomer gets to see: items in view, arrows after the
 * opening, marks that match the number of enemies asked for, and an own tank that nothing covers.
 * A test starts its level first, through StartLevel or the lobby, since Rules and Task read the
 * running match afresh at each access. It then steps the game loop itself, feeds input or damage,
 * and looks at the scene. The tests of the own tank's visibility finish the opening in different
 * ways and share AssertTankIsFree for the verdict.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>What each level of the campaign shows to a player who doesn't know it.</summary>
public class GuidanceTests : MatchTest
{
    /// <summary>All levels that the campaign's menu offers.</summary>
    public static TheoryData<string> Levels =>
    [
        .. ContentFile.ReadList<MapEntry>("Maps/singleplayer.json").Where(static level => level.Enabled)
            .Select(static level => level.Id),
    ];

    private static SinglePlayerRulesProcessor Rules => (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;

    /// <summary>The objective whose progress the display shows.</summary>
    private static Objective Task =>
        AssingObjetiveArea.Current is { Task.Length: > 0 } stage ? stage.objectives[0] : Rules.objectives[0];

    /// <summary>A box that costs a star must be seen before the player drives over it.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void Nothing_hides_the_items_that_lie_on_the_ground(string level)
    {
        StartLevel(level, seed: 1);
        // The camera looks along Forward, so the opposite direction leads from an item back to the
        // viewer.
        var towardsViewer = -Camera.Main!.Object.Forward;
        foreach (var item in Scenes.FindAll<PeakupObject>())
        {
            // The probe begins 1.2 above the item's position and runs 30 units toward the viewer.
            // An obstacle in between fails the test, and the message names the item and its place.
            var top = item.Position + Vector3.UnitY * 1.2f;
            Assert.False(
                Probe.IsBlocked(top, top + towardsViewer * 30, GameLayers.Obstacles), $"{item.Object.Name} at {item.Position}");
        }
    }

    [Fact]
    public void Arrows_show_the_way_after_the_opening_of_each_attempt()
    {
        StartLevel("HARVEST_ROAD", seed: 1);
        // The second round shows that the arrows also return after a replay.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            // The opening must have been seen to start before its end is awaited, otherwise the
            // second wait could succeed at once.
            StepUntil(static () => CameraControl.ShowsOpening);
            StepUntil(static () => !CameraControl.ShowsOpening);
            GameLoop.StepFor(0.5);
            Assert.NotNull(Scenes.FindFirst<ArrowGo>());
            Rules.ObjectiveFailed(Rules.objectives[0]);
            StepUntil(static () => Windows.m_LevelEndPlayer!.Object.Active, 20);
            GameManager.Instance!.HandlePlayAgain();
        }
    }

    /// <summary>
    /// Destroys the unmarked units, which must not count, and then the marked ones, until the display shows another task.
    /// Unmarked units that the level's own objective is about are spared. The test ends at a task without a number of enemies,
    /// such as reaching a place. Then only units that matter to this task may be marked.
    /// </summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void The_display_asks_for_as_many_enemies_as_arrows_mark_and_no_others_count(string level)
    {
        StartLevel(level, seed: 1);
        // The own tank gets a huge amount of health so that enemy fire can't end the level while
        // the test waits for marks.
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        // Tasks without a Count, and the two that collect things, end the loop, because destroying
        // units doesn't fulfil them.
        while (!Rules.MatchOver && Task is { Count: { } count } task and not (Collection or CoinCollection))
        {
            var marked = 0;
            // One task may send its enemies in several waves. If 5 are needed and arrows mark 3
            // and later 2, this loop runs twice and marked ends at 5.
            while (!Rules.MatchOver && Task == task)
            {
                StepUntil(static () => MissionMark.s_List.Exists(static mark => mark.Target is not null), 100);
                GameLoop.StepFor(0.5);
                // The list is taken before anything is destroyed, because marks may change as soon
                // as units fall.
                var targets = MissionMark.s_List.SelectMany(static mark => mark.Targets).Where(IsThere).ToList();
                // Count is a value that is copied when read, so progress is read again from the
                // task here and after the damage.
                var done = task.Count!.Value.Done;
                foreach (var other in Scenes.FindAll<Npc>().ConvertAll(static npc => npc.Object.Require<HealthCustom>()))
                {
                    // These kills are credited to the player, so a unit that wrongly counts would
                    // raise Done and fail the check below.
                    if (IsThere(other) && !targets.Contains(other) && !Rules.objectives[0].IsAbout(other.Object))
                        other.TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
                }
                Assert.Equal(done, task.Count.Value.Done);
                // The marked units fall without a killer, so the task has to advance no matter who
                // destroyed them.
                targets.ForEach(static target => target.TakeDamage(1e6f, null, Weapon.TankShell));
                marked += targets.Count;
                GameLoop.StepFor(0.5);
            }
            // More marks than needed fail here just as fewer do.
            Assert.Equal(count.Needed, marked);
        }
        // Marks get time to follow the task that is now shown. After the end of the match there is
        // nothing left to compare.
        GameLoop.StepFor(3);
        Assert.DoesNotContain(MissionMark.s_List.SelectMany(static mark => mark.Targets), static unit =>
            IsThere(unit) && !Rules.MatchOver && !Task.IsAbout(unit.Object));

        // IsAlive is asked first, so Object is read only for a unit that passes it.
        static bool IsThere(HealthCustom unit) => unit.IsAlive() && unit.Object.ActiveInTree && !unit.IsDeath();
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void The_own_tank_is_in_the_free_part_of_the_picture_when_the_opening_ends(string level)
    {
        StartLevel(level, seed: 1);
        StepUntil(static () => !CameraControl.ShowsOpening);
        AssertTankIsFree();
    }

    /// <summary>The player drives while the opening shows another place, or while the camera glides from there.</summary>
    [Theory]
    [InlineData("HARVEST_ROAD", 0.5)]
    [InlineData("FERRYMAN", 0.5)]
    [InlineData("RUNAWAY_ORE", 0.5)]
    [InlineData("RUNAWAY_ORE", 2.6)]
    [InlineData("PAYDAY", 0.5)]
    [InlineData("NIGHT_TRAIN", 0.5)]
    [InlineData("THE_WORKS", 0.5)]
    public void A_player_who_drives_during_the_opening_sees_the_own_tank_at_once(string level, double after)
    {
        StartLevel(level, seed: 1);
        GameLoop.StepFor(after);
        // Guards the data above: if the opening were already over by then, the key press would
        // prove nothing.
        Assert.True(CameraControl.ShowsOpening);
        InputFeed.Press(Key.Up);
        GameLoop.StepFor(0.1);
        InputFeed.Release(Key.Up);
        Assert.False(CameraControl.ShowsOpening);
        AssertTankIsFree();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_click_or_tap_ends_the_opening_even_before_the_level_begins(bool byFinger)
    {
        // The level is started through the lobby because the test needs a moment before the state
        // becomes Playing, which is checked below.
        LobbyManager.Instance!.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName("HARVEST_ROAD")!);
        LobbyManager.Instance.startSinglePlay("");
        StepUntil(static () => CameraControl.ShowsOpening, 20);
        GameLoop.StepFor(0.3);
        Assert.NotEqual(GameState.Playing, GameManager.Instance!.state);
        if (byFinger)
            InputFeed.Touch(0, TouchPhase.Began, new Vector2(Window.Width, Window.Height) / 2);
        else
            InputFeed.Press(MouseButton.Left);
        GameLoop.StepFor(0.1);
        Assert.False(CameraControl.ShowsOpening);
        AssertTankIsFree();
        StepUntil(static () => GameManager.Instance!.state == GameState.Playing);
        GameLoop.StepFor(1);
        // The press that ended the opening must not be taken for a tap that makes the tank fire
        // once the level runs. The test feeds no release after it.
        Assert.False(Own.m_Instance.Require<AutoFire>().isTapped);
    }

    /// <summary>
    /// The tank has to stand at least 8% away from each edge, so in a picture 1000 wide its X lies
    /// between 80 and 920. No plate with FadesOverTank may lie over it either.
    /// </summary>
    private static void AssertTankIsFree()
    {
        var at = Camera.Main!.WorldToScreen(Own.m_Instance.Position);
        Assert.InRange(at.X, 0.08f * Window.Width, 0.92f * Window.Width);
        Assert.InRange(at.Y, 0.08f * Window.Height, 0.92f * Window.Height);
        Assert.DoesNotContain(Scenes.FindAll<FadesOverTank>(), static plate =>
            SeenUnits.IsOwnTankIn(plate.Object.Require<UiRect>().ScreenArea));
    }
}
