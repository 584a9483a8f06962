/*
 * Runs whole levels and battles in simulated time and checks the ways that lead the player to
 * goals, together with the arrows and trails shown for them and the place where a destroyed player
 * returns. A typical test starts a level, writes the player's position, lets GameLoop.StepFor run
 * so that the game can react, and then measures points along a way with Ahead. That way is either
 * the game's shared MissionMark.Approach or a separate Approach, which the To extension at the end
 * updates for a plain position. Stages, marks, mines and the navigation mesh are shared state of
 * the running level, so the level has to be started before they are read.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Content.Mines;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Online;
using Ironvale.Match.Rules;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>Where the arrows of a level lead, and where a destroyed player comes back.</summary>
public class WayTests : MatchTest
{
    /// <summary>
    /// Looked up anew on each use through GameManager.Instance, so it works only once a level has
    /// been started.
    /// </summary>
    private static List<ObjetiveArea> Stages => GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas;

    /// <summary>
    /// The lorry's mark is recognised by its non-empty Way. Find yields null when there is no such
    /// mark, and the exclamation mark only silences the compiler, so use this only while the
    /// lorry's stage is running.
    /// </summary>
    private static MissionMark Lorry => MissionMark.s_List.Find(static mark => mark.Way.Count > 0)!;

    [Theory]
    [InlineData("FERRYMAN")]
    [InlineData("RADIO_SILENCE")]
    public void The_arrows_lead_around_all_mines(string level)
    {
        StartLevel(level, seed: 1);
        GameLoop.StepFor(1);
        var mines = MineActivation.s_List.ConvertAll(static mine => mine.Position);
        Assert.NotEmpty(mines);
        foreach (var goal in Stages.Select(static stage => stage.Position))
        {
            // A fresh Approach for each goal, because a kept one remembers the side it has chosen
            // and could carry it over to the next goal.
            var way = new Approach();
            // The way is sampled at whole metres, and its last five are left out: a way of 30
            // metres is checked from 0 to 24.
            way.To(goal);
            // The goal itself may lie beside a mine.
            for (var metres = 0f; metres < way.Length - 5; metres++)
                Assert.DoesNotContain(mines, mine => Vector3.Distance(mine, way.Ahead(metres)) < 4);
        }
    }

    /// <summary>Where mines closed a place, the arrows would lead out of it over a mine.</summary>
    [Theory]
    [InlineData("FERRYMAN")]
    [InlineData("RADIO_SILENCE")]
    public void The_arrows_lead_over_no_mine_from_anywhere_near(string level)
    {
        StartLevel(level, seed: 1);
        new SceneObject("Peace").Add<Peace>();
        GameLoop.StepFor(1);
        // This has to happen before the player is set down close to one mine after another below.
        MineActivation.s_List.ForEach(static mine => mine.m_Explosion.isHarmless = true);
        // ConvertAll makes a list of its own, so the check covers these places even if the list of
        // mines changes while the game runs.
        var mines = MineActivation.s_List.ConvertAll(static mine => mine.Position);
        foreach (var stage in Stages)
        {
            // Just one stage is active at a time, so that the shared way is tested against the
            // goals of each stage in turn.
            Stages.ForEach(one => one.Object.Active = one == stage);
            GameLoop.StepFor(1);
            foreach (var mine in mines)
            {
                for (var turn = 0; turn < 12; turn++)
                {
                    // SinCos returns the sine first, so turn 0 points along +Z. Turns 0 to 5 make
                    // a ring of six places at 6 metres, and turns 6 to 11 the same directions at
                    // 10 metres: turn 7 is 60 degrees, about (8.7, 0, 5) from the mine.
                    var (x, z) = MathF.SinCos(turn % 6 * MathF.Tau / 6);
                    var wanted = mine + new Vector3(x, 0, z) * (turn < 6 ? 6 : 10);
                    // A place is skipped if the tank's girth fits nowhere within 1.5 metres of it,
                    // for example inside a house.
                    if (!WayGround.Mesh.FindNearest(wanted, 1.5f, out var place, WayGround.Girth))
                        continue;
                    Own.m_Instance.Position = place;
                    // The game updates its shared way while it runs, so the way may be read only
                    // after this step.
                    GameLoop.StepFor(0.35);
                    var way = MissionMark.Approach;
                    for (var metres = 0f; metres < way.Length - 3; metres++)
                        Assert.DoesNotContain(mines, other => Vector3.Distance(other, way.Ahead(metres)) < 1.5f);
                }
            }
        }
    }

    [Theory]
    [InlineData("a mine of the level")]
    [InlineData("the player's own mine")]
    public void The_arrows_lead_around_what_stands_on_the_straight_way(string what)
    {
        StartLevel("FERRYMAN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        GameLoop.StepFor(1);
        // The middle lies exactly halfway on the straight line, seven from the player and seven
        // from the goal.
        var (middle, goal) = (BayLand.Land.On(8, 42), BayLand.Land.On(15, 42));
        Own.m_Instance.Position = BayLand.Land.On(1, 42);
        // Makes sure that the way really runs through the middle as long as nothing stands there.
        // Otherwise the detour measured later would prove nothing. Samples are a metre apart, so
        // even a straight way can miss the middle by up to half a metre.
        Assert.InRange(LeastDistance(), 0, 0.5f);
        switch (what)
        {
            case "a mine of the level":
                MineTemplates.TankMine.Place(middle);
                break;
            default:
                // What makes the mine the player's own is its owner, which is set before the mine
                // is activated.
                var mine = MineTemplates.TankMine.Place(middle).Require<Explosion>();
                mine.owner = Own.m_Instance;
                mine.ActivateWeapon();
                break;
        }
        GameLoop.StepFor(0.5);
        // The lower bound demands a detour, and the upper one rejects a way that swings out much
        // too far.
        Assert.InRange(LeastDistance(), 2.5f, 8);

        // Builds a new way from the player's current place on each call, so that the second
        // measurement isn't influenced by the first. The way has to be at least one metre long, as
        // Min throws on an empty sequence.
        float LeastDistance()
        {
            var way = new Approach();
            way.To(goal);
            return Enumerable.Range(0, (int)way.Length).Min(metres => Vector3.Distance(way.Ahead(metres), middle));
        }
    }

    /// <summary>The tank breaks the sandbags by driving, while the way around the walls is long.</summary>
    [Fact]
    public void The_arrows_lead_through_sandbags_that_close_a_gap_in_a_long_wall()
    {
        StartLevel("FERRYMAN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        GameLoop.StepFor(1);
        var gap = BayLand.Land.On(8, 42);
        foreach (var side in (int[])[-1, 1])
        {
            // Each wall is 19 long and centred 12 from the gap, so it reaches from 2.5 to 21.5 on
            // its side. That leaves an opening of 5 metres, which the sandbags then close.
            var wall = new SceneObject("Wall") { Layer = GameLayers.Environment, Position = gap + Vector3.UnitZ * side * 12 };
            wall.Add(new BoxCollider { Size = new Vector3(1, 8, 19) });
            wall.Add(new NavigationObstacle { Size = new Vector3(1, 8, 19) });
        }
        Cover.Sandbags.Place(gap, Rotations.FromEuler(0, 90, 0));
        Own.m_Instance.Position = BayLand.Land.On(1, 42);
        GameLoop.StepFor(0.5);
        var way = new Approach();
        way.To(BayLand.Land.On(15, 42));
        // Straight through the sandbags it is 14 metres. Around the outer end of a wall it would
        // be at least twice the root of 7² + 21.5², about 45 metres, so this range admits only the
        // way through.
        Assert.InRange(way.Length, 13, 18);
    }

    [Fact]
    public void The_arrows_lead_over_the_place_of_a_barrel_as_soon_as_it_has_exploded()
    {
        StartLevel("FERRYMAN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        var barrel = Explosives.Barrel.Place(BayLand.Land.On(8, 42));
        Own.m_Instance.Position = BayLand.Land.On(1, 42);
        GameLoop.StepFor(0.5);
        // Shows that the barrel does close the straight line, so that the opening afterwards can
        // only come from its explosion.
        Assert.False(WayGround.IsOpen(BayLand.Land.On(1, 42), BayLand.Land.On(15, 42)));
        barrel.Require<Explosion>().DelayExplosion(0.01f);
        // Both the explosion and the update of the ground have to be done within these 0.4
        // seconds.
        GameLoop.StepFor(0.4);
        Assert.True(WayGround.IsOpen(BayLand.Land.On(1, 42), BayLand.Land.On(15, 42)));
    }

    [Fact]
    public void The_arrows_lead_through_a_barrier_of_the_players_own_mines()
    {
        StartLevel("FERRYMAN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        GameLoop.StepFor(1);
        Own.m_Instance.Position = BayLand.Land.On(1, 42);
        var goal = BayLand.Land.On(15, 42);
        var before = Length();
        // Seven mines, three metres apart, form a row from 33 to 51 across the straight way.
        for (var aside = -3; aside <= 3; aside++)
        {
            var mine = MineTemplates.TankMine.Place(BayLand.Land.On(8, 42 + aside * 3)).Require<Explosion>();
            mine.owner = Own.m_Instance;
            mine.ActivateWeapon();
        }
        GameLoop.StepFor(0.5);
        // A way around the end of the row would be about 2 · √(7² + 9²) ≈ 23 metres instead of 14,
        // so a tolerance of one metre shows that the way still runs through the barrier.
        Assert.Equal(before, Length(), 1f);

        float Length()
        {
            var way = new Approach();
            way.To(goal);
            return way.Length;
        }
    }

    /// <summary>
    /// The drive to the soldiers themselves leads around houses and mines, and is up to twice as long as the straight line.
    /// </summary>
    [Fact]
    public void The_arrows_lead_to_where_the_player_sees_soldiers_behind_mines_and_houses()
    {
        StartLevel("FERRYMAN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        GameLoop.StepFor(1);
        var start = Own.m_Instance.Position;
        // The copy is needed because the game runs inside the loop and may change the list of
        // marks, which would break the enumeration.
        foreach (var mark in MissionMark.s_List.ToList())
        {
            Own.m_Instance.Position = start;
            GameLoop.StepFor(2);
            var way = new Approach();
            way.To([mark]);
            // The limit of 1.25 times the straight line is deliberately below the length of a
            // drive to the soldiers themselves, so a way that goes all the way round to them
            // fails.
            Assert.InRange(way.Length, 5, Vector3.Distance(start, mark.Position) * 1.25f);
            // Puts the player at the end of the way, since the way may stop short of the soldiers
            // only if they can be seen from there.
            Own.m_Instance.Position = way.Corners[^1];
            GameLoop.StepFor(2);
            Assert.True(mark.IsBefore(Own.m_Instance.Position), $"{mark.Position} isn't seen from {Own.m_Instance.Position}.");
        }
    }

    [Fact]
    public void The_arrows_keep_to_their_side_while_the_lorry_drives_on()
    {
        ChaseFrom(20, -20);
        var turns = 0;
        var before = Direction();
        for (var second = 0; second < 40; second++)
        {
            GameLoop.StepFor(1);
            var direction = Direction();
            // A swing of more than 60 degrees within one second counts as a change of side. One is
            // allowed during the 40 seconds, but not a second one back again.
            turns += Rotations.Angle(before, direction) > 60 ? 1 : 0;
            before = direction;
        }
        Assert.InRange(turns, 0, 1);

        // The direction from the player's end of the way to a point nine metres along it. The var
        // pattern matches any value and serves only to name the shared way within the expression.
        static Vector3 Direction() => MissionMark.Approach is var way ? way.Ahead(9) - way.Ahead(0) : default;
    }

    /// <summary>The player drives to and fro between two places, from which different ends of the wall are nearer.</summary>
    [Fact]
    public void The_arrows_keep_to_one_end_of_a_wall_while_the_player_drives_to_and_fro_until_that_end_is_closed()
    {
        StartLevel("FERRYMAN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        // The way would lead around them, too.
        Scenes.FindAll<PeakupObject>().ForEach(static item => item.Object.Destroy());
        // The wall reaches from 37 to 47, with the goal behind its middle at 42.
        PlaceWall(42, 10);
        GameLoop.StepFor(1);
        var way = new Approach();
        var ends = new HashSet<int>();
        for (var turn = 0; turn < 8; turn++)
        {
            // From 41 the end at 37 is nearer, from 43 the end at 47. Even turns use 41, so the
            // kept way settles on the lower end first.
            Own.m_Instance.Position = BayLand.Land.On(1, turn % 2 == 0 ? 41 : 43);
            GameLoop.StepFor(0.35);
            // A new Approach has no memory and shows which end is nearer from here, whereas the
            // kept way has to stay at the lower end, which is -1.
            ends.Add(EndOn(new Approach()));
            Assert.Equal(-1, EndOn(way));
        }
        // Both ends must have been chosen by the fresh ways. Otherwise the places wouldn't tempt
        // the kept way to change, and its steadiness would mean nothing.
        Assert.Equal(2, ends.Count);
        // The second wall reaches from 25 to 39 and overlaps the first, so together they close 25
        // to 47. The lower end is now far away, and the kept way has to give it up.
        PlaceWall(32, 14);
        GameLoop.StepFor(0.7);
        Assert.Equal(1, EndOn(way));

        // Updates the given way, then looks at which side of the wall's centre its halfway point
        // lies: -1 for the lower z, 1 for the higher, 0 for straight through.
        static int EndOn(Approach way)
        {
            way.To(BayLand.Land.On(15, 42));
            return MathF.Sign(way.Ahead(way.Length / 2).Z - BayLand.Land.On(8, 42).Z);
        }

        static void PlaceWall(float middle, float length)
        {
            var wall = new SceneObject("Wall") { Layer = GameLayers.Environment, Position = BayLand.Land.On(8, middle) };
            wall.Add(new BoxCollider { Size = new Vector3(2, 8, length) });
            wall.Add(new NavigationObstacle { Size = new Vector3(2, 8, length) });
        }
    }

    [Fact]
    public void No_arrows_lead_anywhere_between_the_fall_of_a_stages_last_enemy_and_the_next_stage()
    {
        StartLevel("HARVEST_ROAD", seed: 1);
        // The player has to outlast the fight while the test waits, so the health is raised along
        // with its starting value.
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        StepUntil(static () => Scenes.FindFirst<WayTrail>() is not null);
        // ToList collects the targets before the first one falls, because their fall may change
        // the marks and their lists.
        foreach (var target in MissionMark.s_List.SelectMany(static mark => mark.Targets).ToList())
            target.TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(0.05);
        // Checked frame by frame, so that not even a brief flicker of a goal, an arrow or a trail
        // goes unnoticed. Comparing them as a tuple reports all three at once.
        for (var frame = 0; frame < 30; frame++)
        {
            GameLoop.Step();
            Assert.Equal((null, null, null), (MissionMark.Approach.Goal, Scenes.FindFirst<ArrowGo>(), Scenes.FindFirst<WayTrail>()));
        }
        StepUntil(static () => MissionMark.Approach.Goal is not null);
        GameLoop.StepFor(0.1);
        Assert.NotNull(Scenes.FindFirst<WayTrail>());
    }

    /// <summary>The player drives three metres beside the way that the arrows showed at the start.</summary>
    [Theory]
    [MemberData(nameof(GuidanceTests.Levels), MemberType = typeof(GuidanceTests))]
    public void The_arrows_never_lead_back_to_a_corner_that_the_player_has_passed(string level)
    {
        StartLevel(level, seed: 1);
        new SceneObject("Peace").Add<Peace>();
        GameLoop.StepFor(3);
        var start = Own.m_Instance.Position;
        foreach (var goal in MissionMark.s_List.ConvertAll(static mark => mark.Position))
        {
            foreach (var aside in (float[])[-3, 3])
            {
                // The shown way is set once at the start and serves as the route to drive along.
                // The other one is updated at each stop and so carries its memory along, which is
                // what is being tested.
                var (shown, way) = (new Approach(), new Approach());
                Own.m_Instance.Position = start;
                shown.To(goal);
                way.To(goal);
                for (var metres = 2f; metres < shown.Length - 15; metres += 2)
                {
                    var (here, next) = (shown.Ahead(metres), shown.Ahead(metres + 1));
                    var ahead = Vector3.Normalize(next - here);
                    // The cross product with the vertical gives the level direction across the
                    // way: for ahead = (0, 0, 1) it is (-1, 0, 0), so aside = 3 puts the player
                    // three metres towards -X.
                    var wanted = here + Vector3.Cross(ahead, Vector3.UnitY) * aside;
                    if (!WayGround.Mesh.FindNearest(wanted, 1, out var place, WayGround.Girth))
                        continue;
                    Own.m_Instance.Position = place;
                    GameLoop.StepFor(0.35);
                    way.To(goal);
                    // The direct way is new at each stop and therefore free of memory. It tells
                    // where a player at this place should go, as a measure for the kept way.
                    var (led, direct) = (way.Ahead(Approach.Start) - way.Ahead(0), new Approach());
                    direct.To(goal);
                    // Leads at a right angle give 0 and pass, as the kept way may take another
                    // side. Only nearly opposite ones fail: two of seven metres pointing against
                    // each other give -49.
                    Assert.True(
                        Vector3.Dot(led, direct.Ahead(Approach.Start) - direct.Ahead(0)) > -40,
                        $"at {place} on the way to {goal}");
                }
            }
        }
    }

    [Theory]
    [InlineData(49, 5, 42, 4)]
    [InlineData(45, -2, 42, 4)]
    [InlineData(34, 4, 14, 30)]
    [InlineData(37, 21, 14, 30)]
    public void The_arrows_end_at_a_launcher_and_lead_neither_around_nor_past_it(float x, float z, float goalX, float goalZ)
    {
        StartLevel("RADIO_SILENCE", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        GameLoop.StepFor(1);
        // The coordinates from the test data need only be near the launcher, as the mark within
        // two metres of them is taken.
        var launcher = MissionMark.s_List.Find(mark => Vector3.Distance(mark.Position, new Vector3(goalX, 0.5f, goalZ)) < 2)!;
        var way = new Approach();
        // From the other side, the player would attack from another place.
        foreach (var place in (Vector3[])[FrostLand.Land.On(4, 56), FrostLand.Land.On(x, z)])
        {
            Own.m_Instance.Position = place;
            // Six updates at each place give the way 1.5 seconds to settle. The same way is used
            // for both places, so it arrives at the second one with what it remembers from the
            // first.
            for (var i = 0; i < 6; i++)
            {
                GameLoop.StepFor(0.25);
                way.To([launcher]);
            }
        }
        // This query is evaluated anew each time it is enumerated below, which is fine only as
        // long as the way isn't updated in between.
        var distances = Enumerable.Range(0, (int)way.Length + 1).Select(metre => Vector3.Distance(way.Ahead(metre), launcher.Position));
        // Keeps all samples from the first one within seven metres on, including later ones
        // farther off. A way that circles the launcher or runs on past it therefore collects more
        // than ten.
        var near = distances.SkipWhile(static distance => distance > 7).ToList();
        Assert.InRange(near.Count, 0, 10);
        // The end of the way may be at most two metres farther from the launcher than its nearest
        // point, or the way has passed it.
        Assert.True(Vector3.Distance(way.Ahead(way.Length), launcher.Position) < distances.Min() + 2, string.Join(" ", way.Corners));
    }

    /// <summary>The player drives to and fro, and the next goal changes.</summary>
    [Theory]
    [InlineData("THE_WORKS", 1)]
    [InlineData("THIN_ICE", 1)]
    [InlineData("THIN_ICE", 2)]
    [InlineData("THIN_ICE", 16)]
    [InlineData("FERRYMAN", 5)]
    public void The_arrows_never_lead_to_a_place_and_back_from_it(string level, int drive)
    {
        StartLevel(level, seed: 1);
        new SceneObject("Peace").Add<Peace>();
        GameLoop.StepFor(3);
        // The drive number is the seed, so each row of test data repeats the same sequence of
        // random directions.
        var random = new Random(drive);
        for (var leg = 0; leg < 60; leg++)
        {
            // Each leg keeps one random direction for up to twelve steps of 1.2 metres, and ends
            // early where no free ground is found.
            var (x, z) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            for (var i = 0; i < 12; i++)
            {
                var wanted = Own.m_Instance.Position + new Vector3(x, 0, z) * 1.2f;
                if (!WayGround.Mesh.FindNearest(wanted, 1.5f, out var place, WayGround.Girth))
                    break;
                Own.m_Instance.Position = place;
                GameLoop.StepFor(0.31);
                var way = MissionMark.Approach;
                for (var metres = 4f; metres < way.Length - 4; metres++)
                {
                    // Three points, three metres apart along the way. Starting at 4 and stopping 4
                    // before the end keeps all of them within it.
                    var (before, here, after) = (way.Ahead(metres - 3), way.Ahead(metres), way.Ahead(metres + 3));
                    // Straight on gives 9, a right angle 0 and a full reversal -9, so -3 is a turn
                    // of about 110 degrees. A sharper one is accepted only if something blocks the
                    // direct line between the outer points, as at the end of a wall.
                    Assert.True(
                        Vector3.Dot(here - before, after - here) > -3
                            || WayGround.Mesh.IsBlocked(before, after, WayGround.Girth),
                        $"from {place} at {here}");
                }
            }
        }
    }

    /// <summary>
    /// Players don't follow the arrows exactly, and they turn about in a fight. Far away from the ways, items may lie anywhere.
    /// </summary>
    [Theory]
    [MemberData(nameof(GuidanceTests.Levels), MemberType = typeof(GuidanceTests))]
    public void Items_that_cost_a_star_lie_neither_on_the_players_ways_nor_in_narrow_streets(string level)
    {
        // A tank takes an item at 3.3 metres, and has three metres of room beside it.
        const float room = 6.3f;
        const float near = 25;
        StartLevel(level, seed: 1);
        var rules = (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;
        // Without this objective items cost no star, so the level passes unchecked.
        if (!Array.Exists(rules.objectives, static objective => objective is NoPowerUp))
            return;
        new SceneObject("Peace").Add<Peace>();
        var items = Scenes.FindAll<PeakupObject>();
        // The places have to be noted before the items are destroyed below.
        var places = items.ConvertAll(static item => item.Position);
        Assert.NotEmpty(places);
        // The ways would lead around the items.
        items.ForEach(static item => item.Object.Destroy());
        var start = Own.m_Instance.Position;
        var ways = new List<IReadOnlyList<Vector3>>();
        foreach (var stage in Stages)
        {
            // The stages are taken in order, because the player is moved on at the end of each and
            // the next stage's ways begin there.
            Stages.ForEach(one => one.Object.Active = one == stage);
            GameLoop.StepFor(2.5);
            foreach (var mark in MissionMark.s_List)
            {
                ways.Add(FindWay(Own.m_Instance.Position, mark.Position).Corners);
                ways.Add(mark.Way.ToList());
            }
            // An enemy counts as a way of no length, two equal points, so that DistanceTo covers
            // it as well.
            ways.AddRange(Scenes.FindAll<Npc>().ConvertAll(static enemy => new[] { enemy.Position, enemy.Position }));
            Own.m_Instance.Position = MissionMark.Approach.Ahead(1000);
        }
        Assert.All(places, place =>
        {
            // The distance to the nearest of all ways and enemies, over all stages.
            var away = ways.Min(way => Approach.DistanceTo(way, place));
            Assert.True(away > room, $"The item at {place:0.0} is {away:0.0} metres from a way or an enemy.");
            // At first the player only tries how the tank drives.
            Assert.True(Vector3.Distance(place, start) > near, $"The item at {place:0.0} is near the start.");
            // Streets matter only within 25 metres of a way. The costly search in ClosesStreet
            // runs just for those items.
            Assert.True(away > near || !ClosesStreet(place), $"The item at {place:0.0} is in a narrow street.");
        });

        static NavigationPath FindWay(Vector3 from, Vector3 to)
        {
            var way = new NavigationPath();
            WayGround.Mesh.FindPath(from, to, way, radius: WayGround.Girth);
            return way;
        }

        // Whether the drive past the place gets much longer for a tank that keeps its distance.
        static bool ClosesStreet(Vector3 place)
        {
            // Up to twelve free places in a ring around the item, 30 degrees apart at nine metres.
            // Those that FindNearest has moved to within 6.8 metres are dropped, so that none lies
            // in or at the edge of the area closed below.
            var around = new List<Vector3>();
            for (var turn = 0; turn < 360; turn += 30)
            {
                var wanted = place + Vector3.Transform(Vector3.UnitZ * 9, Rotations.FromEuler(0, turn, 0));
                if (WayGround.Mesh.FindNearest(wanted, 1, out var free, WayGround.Girth)
                    && Vector3.Distance(free, place) > room + 0.5f)
                    around.Add(free);
            }
            // Pairs each free place with each other and keeps the short drives as a baseline.
            // ToList is essential: evaluated later, the query would search the mesh with the
            // column already in it, and no drive would seem longer.
            var drives = around.SelectMany(from => around.Select(to => (from, to, way: FindWay(from, to))))
                .Where(static drive => drive.way is { Status: PathStatus.Complete, Length: < 25 }).ToList();
            // Paths already keep the girth away from obstacles, so the column is narrower by that
            // much. Together they keep the tank 6.3 metres from the item.
            var closed = NavigationShape.Column(place, room - WayGround.Girth, 3);
            WayGround.Mesh.Add(closed);
            // Exists runs at once, while the column is still in place. A drive of 18 metres counts
            // as closed if it is cut off or becomes longer than 38.
            var isLong = drives.Exists(drive => FindWay(drive.from, drive.to) is var way
                && (way.Status != PathStatus.Complete || way.Length > drive.way.Length + 20));
            // The mesh is shared, so a column left behind would distort the ways around the next
            // item.
            WayGround.Mesh.Remove(closed);
            return isLong;
        }
    }

    [Fact]
    public void No_arrows_lead_away_from_a_lorry_that_is_near_and_in_sight()
    {
        ChaseFrom(-32, -12);
        // The player stands still, and the lorry has to come within 14 metres.
        StepUntil(static () => Vector3.Distance(Lorry.Position, Own.m_Instance.Position) < 14, 30);
        GameLoop.StepFor(0.5);
        Assert.Null(Scenes.FindFirst<ArrowGo>());
        Assert.Null(Scenes.FindFirst<WayTrail>());
    }

    [Fact]
    public void Arrows_lead_around_a_wall_to_a_goal_near_the_player_until_the_wall_is_gone()
    {
        StartLevel("FERRYMAN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        var wall = new SceneObject("Wall") { Layer = GameLayers.Environment, Position = BayLand.Land.On(8, 42) };
        wall.Add(new BoxCollider { Size = new Vector3(2, 8, 10) });
        wall.Add(new NavigationObstacle { Size = new Vector3(2, 8, 10) });
        // The goal is only 14 metres from the player, so it is the wall between them that calls
        // for a trail.
        MissionArrow.OfPlace.Place(BayLand.Land.On(15, 42));
        Own.m_Instance.Position = BayLand.Land.On(1, 42);
        GameLoop.StepFor(6);
        Assert.NotNull(Scenes.FindFirst<WayTrail>());
        wall.Destroy();
        // With the wall gone, the near goal is in plain view, and the trail has to vanish within
        // half a second.
        GameLoop.StepFor(0.5);
        Assert.Null(Scenes.FindFirst<WayTrail>());
    }

    /// <summary>The places lie all over the map, also in gorges and shallow water.</summary>
    [Theory]
    [MemberData(nameof(GuidanceTests.Levels), MemberType = typeof(GuidanceTests))]
    public void A_way_leads_to_each_target_from_everywhere(string level)
    {
        StartLevel(level, seed: 1);
        new SceneObject("Peace").Add<Peace>();
        GameLoop.StepFor(3);
        var start = Own.m_Instance.Position;
        var path = new NavigationPath();
        for (var x = -56; x <= 56; x += 8)
        {
            for (var z = -56; z <= 56; z += 8)
            {
                var above = new Vector3(x, 30, z);
                // The ray falls from 30 to at most -10 and hits only the ground layer. Grid points
                // without ground, without room for the tank or without a complete path from the
                // start are left out, as no player could drive there.
                if (!Probe.Ray(above, -Vector3.UnitY, 40, 1 << GameLayers.Ground, out var ground, triggers: false)
                    || !NavigationMesh.Current.FindNearest(ground.Point, 1, out var place, WayGround.Girth)
                    || NavigationMesh.Current.FindPath(start, place, path, radius: WayGround.Girth) != PathStatus.Complete)
                    continue;
                Own.m_Instance.Position = place;
                foreach (var goal in MissionMark.s_List.ConvertAll(static mark => mark.Position))
                {
                    var way = new Approach();
                    way.To(goal);
                    // The way may end short of the goal, but no more than 12 metres from it.
                    Assert.True(Vector3.Distance(way.Corners[^1], goal) < 12, $"{place} to {goal}");
                }
            }
        }
    }

    /// <summary>This level has no stages, and its river lies in a gorge.</summary>
    [Fact]
    public void Arrows_show_the_way_until_the_player_is_out_of_the_gorge()
    {
        StartLevel("DRY_WELLS", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        GameLoop.StepFor(1);
        Own.m_Instance.Position = GulchLand.Land.On(-2, 22);
        GameLoop.StepFor(2.5);
        Assert.NotNull(Scenes.FindFirst<ArrowGo>());
        // The player hasn't moved, so the trail has to last for as long as they stay down there.
        GameLoop.StepFor(11);
        Assert.NotNull(Scenes.FindFirst<WayTrail>());
    }

    /// <summary>
    /// The player follows the arrows from places all along the gorge. There are none in shallow water.
    /// </summary>
    [Fact]
    public void In_a_battle_arrows_lead_out_of_the_gorge_and_only_there()
    {
        new SceneObject("Peace").Add<Peace>();
        StartBattle("FreeForAll", "CopperGulch", 1);
        GameLoop.StepFor(4);
        Assert.Null(Scenes.FindFirst<WayTrail>());
        for (var share = 0.2f; share < 0.9f; share += 0.1f)
        {
            Own.m_Instance.Position = GulchLand.Gorge.Along(share).At;
            GameLoop.StepFor(2.5);
            Assert.NotNull(Scenes.FindFirst<WayTrail>());
            // Follows the shared way in steps of 1.5 metres until the trail disappears. After 60
            // steps, at most 90 metres, the loop gives up, and the check behind it fails.
            for (var metres = 0; metres < 60 && Scenes.FindFirst<WayTrail>() is not null; metres++)
            {
                Own.m_Instance.Position = MissionMark.Approach.Ahead(1.5f);
                GameLoop.StepFor(0.35);
            }
            Assert.Null(Scenes.FindFirst<WayTrail>());
            // Halfway up the ramp, the player sees its end.
            Assert.True(Own.m_Instance.Position.Y > -1.3f, $"from {share} to {Own.m_Instance.Position}");
        }

        GameManager.Instance!.ExiteGame(abandon: true);
        // The second battle may start only once the lobby is the active scene again.
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        StartBattle("FreeForAll", "LanternBay", 1);
        Own.m_Instance.Position = BayLand.Land.On(-47, -20);
        GameLoop.StepFor(6);
        // Confirms that the player really stands on low ground. Only then does the missing trail
        // show that low ground alone isn't enough to call for one.
        Assert.True(FirmGround.IsLow(Own.m_Instance.Position), $"{Own.m_Instance.Position}");
        Assert.Null(Scenes.FindFirst<WayTrail>());
    }

    /// <summary>The enemies come from outside the ring, which the player has to hold.</summary>
    [Fact]
    public void Arrows_lead_into_the_ring_of_the_depot_and_nowhere_while_the_player_is_in_it()
    {
        StartLevel("DEPOT_NINE", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        var inside = Own.m_Instance.Position;
        for (var second = 0; second < 65; second++)
        {
            // Puts the player back each second, in case something has moved them out of the ring.
            Own.m_Instance.Position = inside;
            GameLoop.StepFor(1);
            Assert.Equal((null, null), (MissionMark.Approach.Goal, Scenes.FindFirst<ArrowGo>()));
        }
        Own.m_Instance.Position = GulchLand.Land.On(-30, -30);
        GameLoop.StepFor(2.5);
        Assert.NotNull(Scenes.FindFirst<ArrowGo>());
        // The goal has to lie near the place where the player began, which is inside the ring.
        Assert.InRange(Vector3.Distance(MissionMark.Approach.Goal!.Position, inside), 0, 18);
    }

    [Fact]
    public void The_arrow_of_a_soldier_who_was_thrown_away_is_where_the_soldier_lies()
    {
        StartLevel("HARVEST_ROAD", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        StepUntil(static () => MissionMark.s_List.Exists(static mark => mark.Target?.Object.Get<Soldier>() is not null));
        var mark = MissionMark.s_List.Find(static mark => mark.Target?.Object.Get<Soldier>() is not null)!;
        var soldier = mark.Target!.Object.Require<Soldier>();
        var stood = soldier.Position;
        soldier.ragdollManager.AddForce(new Vector3(60, 40, 0), pResetRagdoll: true, 8);
        GameLoop.StepFor(2);
        var hips = soldier.Object.GetInTree<Animator>()!.Bone(BoneRole.Hips)!;
        // Makes sure that the soldier was really thrown. A mark that stayed where he stood would
        // otherwise pass the next check.
        Assert.True(Vector3.Distance(stood, hips.Position) > 2);
        // The hips take on the mark's height, so that only the level distance counts.
        Assert.InRange(Vector3.Distance(mark.Position, hips.Position with { Y = mark.Position.Y }), 0, 0.5f);
    }

    [Fact]
    public void A_player_who_waits_for_the_tanks_return_sees_no_arrows_to_targets()
    {
        StartLevel("FIRST_LIGHT", seed: 1);
        GameLoop.StepFor(1);
        Assert.NotNull(Scenes.FindFirst<ArrowGo>());
        Kill(Own, null);
        // The stage changes while the player is destroyed, so that new targets appear at a time
        // when no arrows may point to them.
        Stages[0].Object.Active = false;
        Stages[1].Object.Active = true;
        GameLoop.StepFor(1);
        Assert.False(Own.IsAlive);
        Assert.Null(Scenes.FindFirst<ArrowGo>());
        Assert.Null(Scenes.FindFirst<WayTrail>());
        Assert.Empty(Scenes.FindAll<OffScreendIndicator>());
        // Once the player is back, the arrows have to return for the new stage, which rules out
        // that they were merely gone for good.
        StepUntil(static () => Own.IsAlive, 10);
        GameLoop.StepFor(0.5);
        Assert.NotNull(Scenes.FindFirst<ArrowGo>());
    }

    [Fact]
    public void A_player_who_is_destroyed_beside_the_lorry_comes_back_there_if_no_other_enemy_is_near()
    {
        ChaseFrom(33, 27);
        StepUntil(static () => Vector3.Distance(Lorry.Position, Own.m_Instance.Position) < 8, 100);
        // Removes the enemies that are there by now, since ChaseFrom cleared only those of an
        // earlier moment.
        DestroyAllButLorry();
        var lost = Own.m_Instance.Position;
        Kill(Own, null);
        StepUntil(static () => Own.IsAlive, 10);
        Assert.InRange(Vector3.Distance(Own.m_Instance.Position, lost), 0, 10);
    }

    /// <summary>
    /// Begins the chase of the lorry with an almost indestructible player who stands still. The enemies that the player has to
    /// beat before the chase are destroyed.
    /// </summary>
    private void ChaseFrom(float x, float z)
    {
        StartLevel("RUNAWAY_ORE", seed: 1);
        // All stages are switched off before the last one is switched on, so that no other stage
        // stays active beside it.
        Stages.ForEach(static one => one.Object.Active = false);
        Stages[^1].Object.Active = true;
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        // The game has to run before the next call, which relies on the lorry's mark being in the
        // list.
        GameLoop.StepFor(0.5);
        DestroyAllButLorry();
        Own.m_Instance.Position = GulchLand.Land.On(x, z);
    }

    private void DestroyAllButLorry()
    {
        // Spares the player and the lorry's own targets. The lorry is looked up again for each
        // enemy and has to exist, or reading its targets throws.
        foreach (var enemy in Scenes.FindAll<HealthCustom>())
        {
            if (enemy != Own.m_Health && !Lorry.Targets.Contains(enemy))
                enemy.TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
        }
    }
}

file static class Goals
{
    /// <summary>Brings the way to a place up to date.</summary>
    public static void To(this Approach way, Vector3 place)
    {
        // A repeated call for exactly the same position hands over the mark that the way already
        // has, so the goal stays the same object and none is added to the scene. Without a goal
        // the comparison is false, and a disabled mark is created to stand for the place.
        if (way.Goal?.Position == place)
            way.To([way.Goal]);
        else
            way.To([new SceneObject("Goal") { Position = place }.Add(new MissionMark { Enabled = false })]);
    }
}
