/*
 * Lets whole battles and levels run and judges soldiers by what they do over a minute or a chase.
 * The battle test fills a map with both teams and has an Inspection look once a second. The other
 * two start a level, give the player's tank enough health to stay in play, and watch how long
 * soldiers stay beside it or how soon it kills them. Random seeds are set before the soldiers are
 * placed, as the course of a fight depends on them.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Navigation;
using Ironvale.Infantry;
using Ironvale.Match.Rules;
using Ironvale.Profile;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Infantry;

public class SoldierBattleTests : MatchTest
{
    [Theory]
    [InlineData("LanternBay", 1)]
    [InlineData("CopperGulch", 2)]
    public void Forty_soldiers_get_through_a_battle_without_getting_stuck(string map, int seed)
    {
        RandomSource.Shared.Seed(seed);
        var match = StartBattle("FreeForAll", map);
        ((FreeForAll)match.rulesProcessor!).killLimit = int.MaxValue;
        // The kill limit above is out of reach, so kills can't end the match, and each team may be
        // filled up to 20.
        match.m_AIBehaviorTree!.Set("MaxTeamA", 20);
        match.m_AIBehaviorTree.Set("MaxTeamB", 20);
        Place(SoldierType.Military, match.m_TeamASpawPoints!);
        Place(SoldierType.Terrorist, match.m_TeamBSpawPoints!);
        var inspection = new Inspection();
        for (var second = 0; second < 60; second++)
        {
            GameLoop.StepFor(1);
            inspection.Look();
        }
        Assert.True(inspection.Faults.Count == 0, string.Join("\n", inspection.Faults.Take(30)));
        // The count includes bodies still lying in the scene, so it may go above the 40 who fight.
        Assert.InRange(inspection.MostAtOnce, 35, 60);
        // Without any dead or fallen, the checks made on them would have proved nothing.
        Assert.NotEqual(0, inspection.Deaths);
        Assert.NotEqual(0, inspection.Falls);
        Assert.Empty(Complaints);
    }

    /// <summary>At its sides, a tank can neither hit soldiers nor run them over.</summary>
    [Theory]
    [InlineData(SoldierType.Military)]
    [InlineData(SoldierType.Terrorist)]
    public void Soldiers_do_not_stay_at_the_sides_of_a_tank(SoldierType kind)
    {
        StartLevel("FIRST_LIGHT", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e7f;
        GameLoop.StepFor(3);
        new Squad(kind, 6, Own.m_Instance.Position + new Vector3(-3, 0, 14)).Place();
        GameLoop.StepFor(1);
        var soldiers = Soldier.s_Soldiers.FindAll(static one => one.Object.ActiveInTree);
        var beside = soldiers.ToDictionary(static one => one, static _ => 0);
        for (var second = 0; second < 60; second++)
        {
            GameLoop.StepFor(1);
            foreach (var soldier in soldiers)
            {
                var isBeside = Vector3.Distance(soldier.Position, Own.m_Instance.Position) < 4;
                // Counts seconds in a row within 4 metres; one look farther off sets it to 0.
                // Eight are allowed, and the ninth fails.
                beside[soldier] = isBeside ? beside[soldier] + 1 : 0;
                Assert.InRange(beside[soldier], 0, 8);
            }
        }
    }

    /// <summary>
    /// Near a tank, soldiers are slower than the slowest one. How soon a beginner runs over them shows in the benchmark Levels.
    /// </summary>
    [Fact]
    public void No_robber_escapes_a_player_who_drives_straight_at_it()
    {
        PlayerDataManager.Instance!.SetTankUnlocked("rhino", pUnlock: true, "test", "test", pRestore: true, pAutoSave: false);
        PlayerDataManager.Instance.SelectedTank = "rhino";
        StartLevel("FIRST_LIGHT", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e7f;
        GameLoop.StepFor(3);
        var start = Own.m_Instance.Position;
        var driver = new SceneObject("Driver").Add<KeyDriver>();
        for (var chase = 0; chase < 6; chase++)
        {
            // Each chase begins at the same spot, and the driver's goal is set there too, or he
            // would still head for where the last soldier died.
            Own.m_Instance.Position = start;
            driver.Place = new Vector2(start.X, start.Z);
            // Soldiers who have died disappear after some seconds.
            StepUntil(static () => !Soldier.s_Soldiers.Exists(static one => one.Object.ActiveInTree));
            new Squad(SoldierType.Terrorist, 1, start + new Vector3(-3, 0, 10)).Place();
            // The soldier sees the tank and begins to fight.
            GameLoop.StepFor(2);
            var soldier = Soldier.s_Soldiers.Find(static one => one.Object.ActiveInTree)!;
            // The condition also steers: each time it is tried, the goal moves to where the
            // soldier is now.
            StepUntil(
                () =>
                {
                    driver.Place = new Vector2(soldier.Position.X, soldier.Position.Z);
                    return soldier.health.IsDeath();
                },
                within: 15);
        }
    }

    /// <summary>
    /// Checks the map before using it: near each post there must be a spot to walk on, and a
    /// complete path has to lead there from the first post.
    /// </summary>
    private static void Place(SoldierType kind, SceneObject posts)
    {
        var path = new NavigationPath();
        foreach (var post in posts.Children)
        {
            Assert.True(
                NavigationMesh.Current.FindNearest(post.Position, 1, out _, 0.4f), $"Nobody can stand at {post.Position:0}.");
            Assert.Equal(PathStatus.Complete, NavigationMesh.Current.FindPath(posts.Children[0].Position, post.Position, path));
        }
        // The division drops the remainder: 3 posts would get 6 soldiers each, 18 in all.
        foreach (var post in posts.Children)
            new Squad(kind, 20 / posts.Children.Count, post.Position).Place();
    }
}
