/*
 * Moves boxes in and out of trigger colliders and checks which touches their listeners are told
 * of, and in what order. Make builds a thing of a given kind with a Witness on it; a test then
 * changes positions, switches or parents, runs steps and compares the Witness's text, such as
 * "+tank -tank". What the text and the counts hold depends on the number of steps between two
 * changes. The nested listeners interfere while a touch is being told.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

public class TouchTests : PhysicsTest
{
    /// <summary>
    /// The scenery kinds have no body. Asleep is a dynamic body, not a trigger, that Make puts to
    /// sleep at once.
    /// </summary>
    public enum Kind { Scenery, SceneryTrigger, Kinematic, KinematicTrigger, Dynamic, DynamicTrigger, Asleep }

    /// <summary>All pairs with at least one trigger and at least one body.</summary>
    public static TheoryData<Kind, Kind> Pairs()
    {
        var pairs = new TheoryData<Kind, Kind>();
        foreach (var a in Enum.GetValues<Kind>())
        {
            foreach (var b in Enum.GetValues<Kind>())
            {
                // Of the 49 ordered pairs, 33 hold a trigger; 3 of these are scenery on both
                // sides, which leaves 30. Both orders are kept, because only the second of a pair
                // is moved.
                if ((IsTrigger(a) || IsTrigger(b)) && !(IsScenery(a) && IsScenery(b)))
                    pairs.Add(a, b);
            }
        }
        return pairs;
    }

    [Theory]
    [MemberData(nameof(Pairs))]
    public void Both_sides_learn_when_a_touch_begins_goes_on_and_ends_whatever_moves_them(Kind still, Kind moved)
    {
        var a = Make(still, "still", Vector3.Zero);
        var b = Make(moved, "moved", new Vector3(5, 0, 0));
        Steps(2);
        Assert.Empty(a.Told);
        // At 0.5 the boxes overlap. The first of the five steps begins the touch and the other
        // four go on with it, so each side counts 4.
        b.Position = new Vector3(0.5f, 0, 0);
        Steps(5);
        Assert.Equal(("+moved", "+still"), (a.Told, b.Told));
        Assert.Equal((4, 4), (a.Steps, b.Steps));
        b.Position = new Vector3(5, 0, 0);
        Steps(2);
        Assert.Equal(("+moved -moved", "+still -still"), (a.Told, b.Told));
    }

    [Fact]
    public void An_overlap_that_exists_when_a_collider_appears_counts_and_its_end_is_told()
    {
        var mine = Make(Kind.KinematicTrigger, "mine", Vector3.Zero);
        var tank = Make(Kind.Dynamic, "tank", new Vector3(0.5f, 0, 0));
        Steps(1);
        // The touch ends in three ways: object off, collider off, object destroyed. After the
        // first two, switching on again begins it anew without any move, hence three pairs for the
        // mine.
        tank.Object.Active = false;
        Steps(1);
        tank.Object.Active = true;
        Steps(1);
        tank.Object.Require<BoxCollider>().Enabled = false;
        Steps(1);
        tank.Object.Require<BoxCollider>().Enabled = true;
        Steps(1);
        tank.Object.Destroy();
        Steps(1);
        Assert.Equal("+tank -tank +tank -tank +tank -tank", mine.Told);
        // The tank is told that a touch has ended when only its collider was switched off, but not when its whole object
        // was.
        Assert.Equal("+mine +mine -mine +mine", tank.Told);
    }

    [Fact]
    public void A_coin_that_is_taken_leaves_the_others_where_they_are()
    {
        var coins = new[] { 0, 10, 20 }.Select(static x => Make(Kind.SceneryTrigger, $"coin {x}", new Vector3(x, 0, 0))).ToList();
        var tank = Make(Kind.Kinematic, "tank", new Vector3(-10, 0, 0));
        Steps(1);
        // The tank then stops at all three places, the emptied one first. It isn't moved away from
        // 20, so the last coin has a beginning but no end.
        coins[0].Object.Destroy();
        foreach (var x in new[] { 0, 10, 20 })
        {
            tank.Position = new Vector3(x, 0, 0);
            Steps(2);
        }
        Assert.Equal("+coin 10 -coin 10 +coin 20", tank.Told);
    }

    [Fact]
    public void Layers_that_do_not_meet_touch_nothing_until_they_may()
    {
        CollisionLayers.Set(3, 4, meet: false);
        var zone = Make(Kind.SceneryTrigger, "zone", Vector3.Zero);
        var tank = Make(Kind.Kinematic, "tank", new Vector3(5, 0, 0));
        zone.Object.Layer = 3;
        tank.Object.Layer = 4;
        Steps(1);
        tank.Position = Vector3.Zero;
        Steps(2);
        Assert.Empty(zone.Told);
        // The tank already stands in the zone and nothing moves from here on, so the new setting
        // alone has to begin the touch.
        CollisionLayers.Set(3, 4, meet: true);
        Steps(2);
        Assert.Equal("+tank", zone.Told);
    }

    [Fact]
    public void A_zone_that_is_fixed_to_a_tank_no_longer_touches_it()
    {
        var zone = Make(Kind.SceneryTrigger, "zone", Vector3.Zero);
        var tank = Make(Kind.Kinematic, "tank", Vector3.Zero);
        var other = Make(Kind.SceneryTrigger, "mine", new Vector3(5, 0, 0));
        Steps(2);
        // As a child, the zone belongs to the tank's own body, so their touch ends. The tank then
        // carries it to 5, where it meets the mine.
        zone.Object.SetParent(tank.Object);
        Steps(2);
        Assert.Equal("+tank -tank", zone.Told);
        tank.Position = new Vector3(5, 0, 0);
        Steps(2);
        Assert.Equal("+tank -tank +mine", zone.Told);
    }

    [Fact]
    public void A_thing_reused_within_a_step_begins_anew_and_hears_nothing_of_its_former_life()
    {
        var zone = Make(Kind.SceneryTrigger, "zone", Vector3.Zero);
        var shell = Make(Kind.Kinematic, "shell", Vector3.Zero);
        Steps(1);
        // No step runs between the two switches. The zone still hears an end and a second
        // beginning, while the shell gets "+zone" twice and no "-zone".
        shell.Object.Active = false;
        shell.Object.Active = true;
        Steps(1);
        Assert.Equal("+shell -shell +shell", zone.Told);
        Assert.Equal("+zone +zone", shell.Told);
    }

    [Fact]
    public void The_body_above_a_trigger_is_told_too_and_the_toucher_is_found_by_its_root()
    {
        var mine = new SceneObject("mine");
        mine.Add(new Body { IsKinematic = true });
        var onBody = mine.Add<Witness>();
        var area = Block("area", Vector3.Zero, Vector3.One * 4, mine);
        area.Require<BoxCollider>().IsTrigger = true;
        var onTrigger = area.Add<Witness>();
        var tank = new SceneObject("tank") { Position = new Vector3(1, 0, 0) };
        tank.Add(new Body { UsesGravity = false });
        // The collider lies two levels below the tank's body. Touch.Other is the object with the
        // collider, the turret, while Entity leads up to the root, the tank.
        var turret = Block("turret", tank.Position, Vector3.One, new SceneObject("hull", tank));
        var entities = new List<SceneObject>();
        area.Add<EntityCollector>().Entities = entities;
        Steps(1);
        Assert.Equal(("+turret", "+turret"), (onBody.Told, onTrigger.Told));
        Assert.Same(tank, Assert.Single(entities));
        Assert.Same(tank.Require<Body>(), turret.Require<BoxCollider>().Body);
    }

    [Fact]
    public void Vehicles_shells_and_zones_find_limbs_but_limbs_look_for_nothing()
    {
        Floor();
        var limbs = new List<Witness>();
        for (var i = 0; i < 2; i++)
        {
            var limb = Make(Kind.KinematicTrigger, "limb", new Vector3(0, 0.2f, 0));
            limb.Object.Require<BoxCollider>().IsLimb = true;
            limbs.Add(limb);
        }
        Steps(2);
        Assert.All(limbs, limb => Assert.Empty(limb.Told));
        var parked = Make(Kind.Asleep, "tank", new Vector3(3, 0.6f, 0));
        Steps(2);
        // The tank sleeps and the limb doesn't search, yet both must be told when the limb is
        // moved into the tank.
        limbs[0].Position = parked.Position;
        Steps(1);
        limbs[0].Position = Vector3.Zero;
        // The shell overlaps both limbs, as they are only 0.2 apart, so one step brings the first
        // limb the end with the tank and the beginning with the shell.
        Make(Kind.KinematicTrigger, "shell", limbs[1].Position);
        Steps(1);
        Assert.Equal("+tank -tank +shell", limbs[0].Told);
        Assert.Equal("+limb -limb", parked.Told);
    }

    [Fact]
    public void A_projectile_placed_outright_touches_what_it_passed_nearest_first()
    {
        Block("wall", new Vector3(0, 0, 3), new Vector3(4, 4, 0.1f));
        Make(Kind.KinematicTrigger, "soldier", new Vector3(0, 0, 5)).Object.Require<BoxCollider>().IsLimb = true;
        Make(Kind.Dynamic, "tank", new Vector3(0, 0, 1.5f));
        var shell = new SceneObject("shell");
        shell.Add(new SphereCollider { Radius = 0.1f, IsTrigger = true });
        shell.Add(new Body { IsKinematic = true, IsProjectile = true });
        var witness = shell.Add<Witness>();
        Steps(1);
        // One step carries the shell past the tank at 1.5, the wall at 3 and the soldier at 5. At
        // 6 it overlaps none of them, so these touches come from the way alone, and the second
        // step ends them.
        shell.Position = new Vector3(0, 0, 6);
        Steps(2);
        const string passed = "+tank +wall +soldier -tank -wall -soldier";
        Assert.Equal(passed, witness.Told);
        // From now on, the shell touches only what lies on the new part of its way. After a move of more than 20 metres in one
        // step, which can't be a flight, it touches nothing on the way.
        shell.Position = new Vector3(0, 0, 7);
        Steps(1);
        Assert.Equal(passed, witness.Told);
        shell.Position = new Vector3(0, 0, -100);
        Steps(1);
        Assert.Equal(passed, witness.Told);
    }

    [Fact]
    public void A_listener_may_destroy_what_it_touches_and_one_that_fails_stops_no_other()
    {
        var mine = Make(Kind.KinematicTrigger, "mine", Vector3.Zero);
        // The first step begins both touches although this listener throws at each, which makes
        // two complaints. The second step tells the ends, with the names of objects already
        // destroyed.
        mine.Object.Add<Destroyer>();
        var first = Make(Kind.Kinematic, "first", Vector3.Zero);
        var second = Make(Kind.Kinematic, "second", Vector3.Zero);
        Steps(2);
        Assert.False(first.IsAlive() || second.IsAlive());
        Assert.Equal("+first +second -first -second", mine.Told);
        Assert.Equal(2, Complaints.Count(text => text.Contains("Destroyer of mine")));
    }

    [Fact]
    public void A_listener_that_another_one_switches_off_hears_nothing_and_one_that_comes_later_follows_the_touch()
    {
        var zone = Block("zone", Vector3.Zero, Vector3.One);
        zone.Require<BoxCollider>().IsTrigger = true;
        // The Silencer has to be called before the Witness, which it switches off while the same
        // touch is being told; otherwise the Witness would hold "+tank".
        zone.Add<Silencer>();
        var silenced = zone.Add<Witness>();
        var tank = Block("tank", Vector3.Zero, Vector3.One);
        tank.Add(new Body { UsesGravity = false });
        Steps(3);
        Assert.Empty(silenced.Told);

        Block("other zone", Vector3.UnitX * 9, Vector3.One).Require<BoxCollider>().IsTrigger = true;
        var other = Block("other tank", Vector3.UnitX * 9, Vector3.One);
        other.Add(new Body { UsesGravity = false });
        Steps(3);
        // The touch is three steps old when this Witness joins. It gets no belated beginning and
        // counts just the three steps that follow.
        var late = other.Add<Witness>();
        Steps(3);
        Assert.Equal(("", 3), (late.Told, late.Steps));
    }

    private static bool IsTrigger(Kind kind) => kind is Kind.SceneryTrigger or Kind.KinematicTrigger or Kind.DynamicTrigger;

    private static bool IsScenery(Kind kind) => kind is Kind.Scenery or Kind.SceneryTrigger;

    /// <summary>
    /// Without gravity, a dynamic thing isn't pulled away from where it was put, so the test's own
    /// moves decide what touches. The Witness comes last, after collider and body are set up.
    /// </summary>
    private static Witness Make(Kind kind, string name, Vector3 at)
    {
        var thing = Block(name, at, Vector3.One);
        thing.Require<BoxCollider>().IsTrigger = IsTrigger(kind);
        if (!IsScenery(kind))
        {
            var body = thing.Add(new Body
            {
                IsKinematic = kind is Kind.Kinematic or Kind.KinematicTrigger,
                UsesGravity = false,
            });
            if (kind == Kind.Asleep)
                body.Sleep();
        }
        return thing.Add<Witness>();
    }

    private sealed class EntityCollector : Component, ITouchBegan
    {
        public List<SceneObject> Entities = [];

        public void OnTouchBegan(Touch touch) => Entities.Add(touch.Other.Entity);
    }

    private sealed class Silencer : Component, ITouchBegan
    {
        public void OnTouchBegan(Touch touch) => Object.Require<Witness>().Enabled = false;
    }

    private sealed class Destroyer : Component, ITouchBegan
    {
        public void OnTouchBegan(Touch touch)
        {
            touch.Other.Object.Destroy();
            throw new InvalidOperationException("on purpose");
        }
    }
}
