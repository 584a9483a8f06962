/*
 * Checks how computer-controlled vehicles drive and fight in a square arena with walls. The
 * constructor builds the arena, and tests that need ways add a WalkableGround and run a step
 * before they place bots. Bot starts a vehicle together with its behaviour tree. Most tests stop
 * that tree again, so that the bot follows only the destination or target that the test gives it.
 */
using Ironvale.Combat.Ai;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Mines;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat.Vehicles;

public class BotTests : FleetTest
{
    public BotTests()
    {
        // The box is 2 high and centred at -1, so the ground's surface is at height 0.
        Block("ground", new Vector3(0, -1, 0), new Vector3(90, 2, 90), GameLayers.Ground);
        for (var side = 0; side < 4; side++)
        {
            // Quarter turns make the arena look the same from each side, so no corner is a better
            // start. The inner walls leave lanes along both axes, from -5 to 5, in which other
            // tests drive.
            var turned = Rotations.FromEuler(0, side * 90, 0);
            Block(
                "border", Vector3.Transform(new Vector3(0, 1, 45), turned), new Vector3(90, 6, 1), GameLayers.Environment,
                turned);
            Block(
                "wall", Vector3.Transform(new Vector3(12, 1, 14), turned), new Vector3(14, 5, 2), GameLayers.Environment,
                turned);
        }
    }

    [Fact]
    public void Bots_find_each_other_and_fight_until_one_is_destroyed()
    {
        new SceneObject("walkable").Add<WalkableGround>();
        GameLoop.Step();
        // The bots start in the four corners, 30 from the middle on both axes.
        var bots = Enumerable.Range(0, 4)
            .Select(i => Bot(Vector3.Transform(new Vector3(30, 0.1f, 30), Rotations.FromEuler(0, i * 90, 0))))
            .ToList();
        var way = new float[4];
        var last = bots.Select(bot => bot.Position).ToArray();
        // Infinity stands for nobody having died yet. The loop ends with the first death or after
        // 90 seconds.
        var died = double.PositiveInfinity;
        for (var time = 0; time < 90 && double.IsInfinity(died); time++)
        {
            GameLoop.StepFor(1);
            for (var i = 0; i < 4; i++)
            {
                // This adds straight lines between places a second apart, so bends make the sum a
                // little shorter than the real way.
                way[i] += Vector3.Distance(last[i], bots[i].Position);
                last[i] = bots[i].Position;
            }
            // A destroyed bot leaves the network and becomes inactive.
            if (bots.Exists(bot => !bot.Active))
                died = Clock.GameTime;
        }
        Assert.True(died < 90, $"Nobody died. They drove {string.Join(", ", way)} metres.");
        // Each bot must drive more than 1.5 metres a second on average. With a death after 40
        // seconds, that is more than 60 metres.
        Assert.All(way, metres => Assert.True(metres > died * 1.5, $"{metres} metres in {died} seconds"));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_bot_that_was_pushed_to_a_place_without_any_way_comes_back()
    {
        // The walkable area ends at x = 15, and the bot stands 11 metres beyond it.
        new SceneObject("walkable").Add(new WalkableGround { Area = new Rect(-45, -45, 60, 90) });
        GameLoop.Step();
        var bot = Bot(new Vector3(26, 0.1f, -6));
        bot.Require<BehaviourTree>().Stop();
        GameLoop.StepFor(0.1);
        // The destination is inside the area, about 46 metres away, so the bot has to find back to
        // the ground with ways first.
        bot.Require<NavigationAgent>().Destination = new Vector3(-20, 0, 0);
        GameLoop.StepFor(8);
        Assert.True(Vector3.Distance(bot.Position, new Vector3(-20, 0, 0)) < 5, $"{bot.Position}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_bot_that_an_obstacle_holds_drives_back_and_tries_again(bool oftenStops)
    {
        new SceneObject("walkable").Add<WalkableGround>();
        GameLoop.Step();
        var bot = Bot(new Vector3(0, 0.1f, -12));
        bot.Require<BehaviourTree>().Stop();
        // The navigation mesh doesn't know this obstacle.
        Block("fence", new Vector3(0, 1, 0), new Vector3(30, 4, 1), GameLayers.IgnoreRaycast);
        var agent = bot.Require<NavigationAgent>();
        var places = new List<float>();
        for (var tenth = 0; tenth < 50; tenth++)
        {
            // Both cases set the destination at the start. The second also clears and sets it
            // again each second, and the bot must still notice that it is held.
            if (tenth == 0 || (oftenStops && tenth % 10 == 0))
            {
                agent.ClearPath();
                GameLoop.Step();
                agent.Destination = new Vector3(0, 0, 6);
            }
            GameLoop.StepFor(0.1);
            places.Add(bot.Position.Z);
        }
        // This is the place after about two seconds, when the bot should stand in front of the
        // fence.
        var held = places[20];
        Assert.InRange(held, -4, -1.5f);
        // The lowest z from then on shows how far the bot drove back: at least 2 metres, but not
        // without end.
        Assert.InRange(held - places.Skip(20).Min(), 2, 12);
    }

    [Fact]
    public void A_bot_drives_around_its_own_mine()
    {
        new SceneObject("walkable").Add<WalkableGround>();
        GameLoop.Step();
        var bot = Bot(new Vector3(0, 0.1f, -20));
        bot.Require<BehaviourTree>().Stop();
        var mine = Pool.Take(MineTemplates.TankMine).Require<Explosion>();
        // The mine belongs to the bot itself, and this is set before the mine is armed.
        mine.owner = mine.computerKills = bot;
        mine.ActivateWeapon();
        NetServer.Spawn(mine.Object);
        GameLoop.StepFor(0.5);
        bot.Require<NavigationAgent>().Destination = new Vector3(0, 0, 20);
        GameLoop.StepFor(9);
        // An unexploded mine alone could mean that the bot never moved, so it must also have come
        // close to its destination.
        Assert.False(mine.exploded);
        Assert.InRange(bot.Position.Z, 15, 25);
    }

    [Fact]
    public void A_bot_that_lies_on_its_side_gets_up_even_without_a_place_to_go_to()
    {
        // No walkable ground is added here, so the bot has no way that could help it to move.
        var bot = Bot(new Vector3(0, 1.5f, 0));
        bot.Require<BehaviourTree>().Stop();
        // At 95 degrees the roof already points slightly down, so the vehicle doesn't simply fall
        // back on its wheels.
        bot.Rotation = Rotations.FromEuler(0, 0, 95);
        GameLoop.StepFor(3);
        // 0.9 allows a tilt of about 26 degrees.
        Assert.True(bot.Up.Y > 0.9f, $"Its roof looks to {bot.Up}.");
    }

    [Fact]
    public void A_bot_without_a_turret_stops_to_aim()
    {
        new SceneObject("walkable").Add<WalkableGround>();
        GameLoop.Step();
        var bot = Bot(new Vector3(0, 0.1f, -25), "boar");
        bot.Require<BehaviourTree>().Stop();
        bot.Require<NavigationAgent>().Destination = new Vector3(0, 0, 25);
        GameLoop.StepFor(0.5);
        // The target is a point at a right angle to the way, so the bot can't hit it while it just
        // drives on.
        Assert.True(bot.Require<AutoFire>().Fire(bot.Position + new Vector3(20, 0, 0)));
        // Waits for the first projectile, for 180 steps at most.
        for (var i = 0; i < 180 && Scenes.FindAll<Trajectory>().Count == 0; i++)
            GameLoop.Step();
        Assert.NotEmpty(Scenes.FindAll<Trajectory>());
        var place = bot.Position;
        GameLoop.StepFor(2);
        // After the shot the bot must go on to its destination instead of standing still.
        Assert.True(Vector3.Distance(place, bot.Position) > 5);
    }

    [Fact]
    public void The_railing_of_a_bridge_holds_a_tank_and_lets_shots_through()
    {
        new Bridge(6, 0, 0).Place(new Site(new LandShape().Build(72), seed: 1), new(0, 0.05f, -12), new(0, 0.05f, 12));
        // The shooter is beside the bridge and the target on it, so the shot has to cross the
        // railing between them.
        var shooter = Place("armorcar", new Vector3(-12, 0.1f, 0)).Object;
        var target = Place("armorcar", new Vector3(-1.6f, 0.1f, 0)).Object;
        GameLoop.StepFor(0.5);
        Assert.True(shooter.Require<Shooting>().lineOfFire.IsFree(target));
        Assert.True(shooter.Require<AutoFire>().Fire(target));
        GameLoop.StepFor(3);
        Assert.True(target.Require<HealthCustom>().currentHealth < target.Require<HealthCustom>().startingHealth);
        for (var i = 0; i < 60; i++)
        {
            // The velocity is set anew before each step, since the contact with the railing would
            // otherwise use it up.
            target.Require<Body>().Velocity = new Vector3(6, 0, 0);
            GameLoop.Step();
        }
        // The tank started at x = -1.6. It must have moved across the bridge, but not past the
        // railing on the other side.
        Assert.InRange(target.Position.X, 0, 3);
    }

    private static void Block(string name, Vector3 at, Vector3 size, int layer, Quaternion? turned = null)
    {
        var block = new SceneObject(name) { Layer = layer };
        block.SetPose(at, turned ?? Quaternion.Identity);
        block.Add(new BoxCollider { Size = size });
    }

    /// <summary>
    /// The vehicle is set up as a bot before its behaviour tree starts.
    /// </summary>
    private static SceneObject Bot(Vector3 at, string vehicle = "armorcar")
    {
        var bot = Place(vehicle, at).Object;
        bot.Require<BotMove>().configBotOrPlayer(true);
        bot.Require<BehaviourTree>().Start();
        return bot;
    }
}
