/*
 * Checks how points become ranks, progress bars, rewards for kills and coins. The constructor
 * builds the few services that ScoreManager and the player data need, without a battle, and the
 * tests share the player it loads. Some tests only calculate, while others change that player or
 * let a bar move for a while.
 */
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Widgets;

namespace Ironvale.Tests.Match;

/// <summary>Ranks are reached with 0, 4000, 9849, 16684 … points.</summary>
public class RankTests : GameTest
{
    private readonly DataStoreItem player;

    public RankTests()
    {
        // Own files are chosen before PlayerDataManager is added, so the player's data is looked
        // up there. The eight textures match the eight ranks.
        Front.UseOwnFiles(nameof(RankTests));
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        services.Add<TankLibrary>();
        services.Add(new UpgradeLibrary { m_patents = [.. Enumerable.Repeat(Texture.White, 8)] });
        player = services.Add<PlayerDataManager>().GetPlayerData("")!;
    }

    public override void Dispose()
    {
        // The files are returned last, after the base class has ended the game that used them.
        base.Dispose();
        Front.ReturnFiles();
    }

    /// <summary>
    /// The percentage is what remains, not what is done: 5000 points lie in the rank from 4000 to
    /// 9849, so 4849 of 5849 are missing, or 82.9 percent. With 9848 a single point is missing,
    /// which the tolerance of 0.1 treats as 0.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 4000, 100)]
    [InlineData(5000, 2, 9849, 82.9)]
    [InlineData(9848, 2, 9849, 0)]
    [InlineData(9849, 3, 16684, 100)]
    [InlineData(1000000, 8, 1000000, 0)]
    public void Points_decide_the_rank_and_the_way_to_the_next(uint points, int rank, int next, double percent)
    {
        Assert.Equal(rank, ScoreManager.CalcLevel(points));
        ScoreManager.ToNextLevel(points, out var remainingPercent, out var remaining, out var threshold);
        Assert.Equal((next, next - (int)points), (threshold, remaining));
        Assert.Equal(percent, remainingPercent, 0.1);
    }

    /// <summary>
    /// From 0 to 2000 is half of 4000. From 3000 to 4100 enters rank 2, and the bar must then stay
    /// full instead of showing the small part of the new rank.
    /// </summary>
    [Theory]
    [InlineData(0, 2000, 50)]
    [InlineData(3000, 4100, 100)]
    [InlineData(0, 4800, 100)]
    public void The_bar_of_a_rank_is_full_when_the_player_has_reached_the_next_one(uint before, uint after, float percent)
    {
        var canvas = Ui.MakeCanvas();
        var rank = canvas.Object.Add(new RankProgress
        {
            m_ImgCurrentLevel = canvas.AddImage("badge"),
            m_ImgNextLevel = canvas.AddImage("next badge"),
            m_PercentNextLevel = canvas.AddLabel("share", "", Theme.Body),
            m_SliderPercentNextLevel = canvas.AddBar("way", maximum: 100),
        });
        rank.LoadLevels(before, after);
        GameLoop.StepFor(2.5);
        Assert.Equal(percent, rank.m_SliderPercentNextLevel.Value);
    }

    /// <summary>
    /// An object without a known component earns 0, just as fuel trucks and drones do.
    /// </summary>
    [Fact]
    public void Vehicles_that_are_harder_to_destroy_earn_more_points()
    {
        (Action<SceneObject> Make, uint Points)[] cases =
        [
            (static one => one.Add<Soldier>(), 10),
            (static one => one.Add(new LandVehicle { m_VehicleType = VehicleType.AttackVehicle }), 200),
            (static one => one.Add(new LandVehicle { m_VehicleType = VehicleType.Transport }), 60),
            (static one => one.Add(new LandVehicle { m_VehicleType = VehicleType.FuelTruck }), 0),
            (static one => one.Add(new Heli { m_HeliType = HeliType.Attack }), 300),
            (static one => one.Add(new Heli { m_HeliType = HeliType.Transport }), 100),
            (static one => one.Add(new Heli { m_HeliType = HeliType.Drone }), 0),
            (static _ => { }, 0),
        ];
        Assert.Equal(cases.Select(static one => one.Points), cases.Select(static one =>
        {
            var dead = new SceneObject("dead", active: false);
            one.Make(dead);
            return ScoreManager.CalcPoints(dead);
        }));
    }

    [Fact]
    public void Each_new_rank_pays_once()
    {
        var told = 0;
        TimeEventManager.addListener(GameConsts.k_EVENT_USERDATA_MODIFY, _ => told++);
        player.Points = 17000;
        // 17000 points pass 4000, 9849 and 16684 at once, so the first round pays 100, 149 and
        // 189. The second must add neither coins nor entries.
        for (var i = 0; i < 2; i++)
            ScoreManager.EvaluteNextLevel(endGame: false, autoSave: false);
        Assert.NotEqual(0, told);

        Assert.Equal((4, 100 + 149 + 189), (player.Level, player.currency));
        Assert.Equal(["Level UP 2", "Level UP 3", "Level UP 4"], player.coinsTransactions.Select(static entry => entry.source));
    }

    [Fact]
    public void The_table_of_ranks_ends_with_the_last()
    {
        var ranks = ScoreManager.getScoreLevels();
        Assert.Equal(8, ranks.Length);
        Assert.Equal(new LevelItemDetail(2, 4000, 9849), ranks[1]);
        // The last rank begins where the one before ends and has no width, so there is no further
        // threshold to reach.
        Assert.Equal(ranks[^2].maxScore, ranks[^1].minScore);
        Assert.Equal(ranks[^1].minScore, ranks[^1].maxScore);
    }
}
