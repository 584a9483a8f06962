/*
 * Tests what bodies report when they touch and part, and when a sleeping body has to wake. A test
 * builds a scene, moves it on with Steps and, in the tests about reports, reads what each Witness
 * gathered: Told joins words such as "hit:floor" and "left:floor" with a space, and Steps counts
 * the steps in contact. The tests of sleep, layers and ignored pairs judge by where the crate ends
 * up.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

public class CollisionTests : PhysicsTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_collision_tells_where_from_which_side_and_how_hard_once_for_each_pair(bool hasTriangles)
    {
        // If the floor consists of triangles, the crate comes down on several of them at once.
        var floor = (hasTriangles ? Ground.Make(8, 0.5f, (_, _) => 0) : Floor()).Add<Witness>();
        // Told contains the name of the other object, so both kinds of ground need the same name
        // to fit the expectation below.
        floor.Object.Name = "floor";
        var crate = Crate(new Vector3(2, 0.7f, 0), body => body.Mass = 50);
        crate.Velocity = new Vector3(0, -5, 0);
        var witness = crate.Object.Add<Witness>();
        Steps(30);
        Assert.Equal(("hit:floor", "hit:crate"), (witness.Told, floor.Told));
        var own = witness.Collisions[0];
        var others = floor.Collisions[0];
        AssertNear(Up, own.Normal);
        AssertNear(-Up, others.Normal);
        AssertNear(-own.Impulse, others.Impulse);
        // Stopping 50 kg at 5 m/s takes 250. The rest of the range is room for the speed that
        // gravity adds over the last 0.2 m of the fall.
        Assert.InRange(own.Impulse.Y, 250, 300);
        Assert.InRange(own.Point.Y, -0.3f, 0.05f);
        Assert.InRange(own.Point.X, 1.45f, 2.55f);
        Assert.Equal(witness.Steps, floor.Steps);
        Assert.InRange(witness.Steps, 20, 30);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void Kinematic_bodies_collide_with_each_other_and_with_scenery(bool stillHasBody, bool movedByVelocity)
    {
        var still = Block("still", Vector3.Zero, Vector3.One);
        if (stillHasBody)
            still.Add(new Body { IsKinematic = true });
        var a = still.Add<Witness>();
        var moved = Crate(new Vector3(2, 0, 0), body => body.IsKinematic = true, name: "moved");
        var b = moved.Object.Add<Witness>();
        Steps(2);
        if (movedByVelocity)
            moved.Velocity = new Vector3(-5, 0, 0);
        else
            moved.Position = new Vector3(0.9f, 0, 0);
        // A step lasts 0.02 s, so 12 steps at 5 m/s cover 1.2 m: the gap of 1 m closes and the
        // boxes overlap by 0.2 m. Without a velocity, the crate was placed with an overlap of 0.1
        // m.
        Steps(12);
        Assert.Equal(("hit:moved", "hit:still"), (a.Told, b.Told));
        AssertNear(-Vector3.UnitX, a.Collisions[0].Normal);
        AssertNear(Vector3.UnitX, b.Collisions[0].Normal);
        moved.Velocity = Vector3.Zero;
        moved.Position = new Vector3(5, 0, 0);
        Steps(2);
        Assert.Equal(("hit:moved left:moved", "hit:still left:still"), (a.Told, b.Told));
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void Each_of_two_crates_that_meet_hears_the_side_on_which_it_was_hit(float side)
    {
        // The sign decides whether the left or the right crate is made first, so a normal that
        // depended on the order of creation would fail in one of the cases.
        var crates = new[] { side, -side }.Select(static x =>
            Crate(new Vector3(x, 0, 0), body => body.UsesGravity = false, name: $"{x}")).ToArray();
        foreach (var crate in crates)
        {
            crate.Object.Add<Witness>();
            crate.Velocity = new Vector3(-4 * crate.Position.X, 0, 0);
        }
        Steps(20);
        foreach (var crate in crates)
        {
            var hit = Assert.Single(crate.Object.Require<Witness>().Collisions);
            // The normal points from the other body to this one, and so does the impulse.
            Assert.True(hit.Normal.X * crate.Position.X > 0.5f * MathF.Abs(crate.Position.X), $"{hit.Normal}");
            Assert.True(hit.Impulse.X * crate.Position.X >= 0, $"{hit.Impulse}");
        }
    }

    [Fact]
    public void A_tank_that_drives_over_a_meshed_ground_begins_to_touch_it_once()
    {
        var ground = Ground.Make(60, 3, (_, _) => 0).Add<Witness>();
        var tank = Crate(new Vector3(0, 0.5f, 0), body => body.Mass = 1500);
        // The way is 18 m by 7.5 m and crosses many triangles. Going from one to the next must not
        // add another "left" and "hit" to what the ground is told.
        Steps(150, () => tank.MoveTo(tank.Position + new Vector3(0.12f, 0, 0.05f)));
        Assert.Equal("hit:crate", ground.Told);
    }

    [Fact]
    public void A_collision_goes_on_for_sleeping_bodies_and_ends_when_either_side_goes()
    {
        var floor = Floor().Add<Witness>();
        var crate = Crate(new Vector3(0, 0.5f, 0));
        var witness = crate.Object.Add<Witness>();
        Steps(150);
        Assert.True(crate.IsAsleep);
        var before = witness.Steps;
        Steps(10);
        Assert.Equal(before + 10, witness.Steps);
        // Nothing touches the crate itself here: the loss of its support alone has to end the
        // contact and wake it.
        floor.Object.Active = false;
        Steps(1);
        Assert.Equal("hit:floor left:floor", witness.Told);
        Steps(20);
        Assert.True(crate.Position.Y < 0, "The crate hangs in the air.");
    }

    /// <summary>
    /// Each entry has a name for the failure message and a change that ends the floor's hold on the
    /// crate. The numbers fit the test below, which puts the crate on layer 3 and the floor on
    /// layer 8.
    /// </summary>
    public static TheoryData<string, Action<Collider, Collider>> Changes => new()
    {
        { "layers", (crate, floor) => CollisionLayers.Set(3, 8, false) },
        { "ignored pair", (crate, floor) => crate.Ignore(floor) },
        { "pair ignored by the floor", (crate, floor) => floor.Ignore(crate) },
        { "layer of an object", (crate, floor) => crate.Object.Layer = 4 },
        { "trigger", (crate, floor) => crate.IsTrigger = true },
        { "trigger below", (crate, floor) => floor.IsTrigger = true },
        { "collider off", (crate, floor) => floor.Enabled = false },
        { "floor moved", (crate, floor) => floor.Object.Position -= Up * 50 },
        { "size", (crate, floor) => ((BoxCollider)floor).Size = new Vector3(1, 1, 1) },
    };

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_sleeping_crate_is_pushed_out_of_a_wall_that_comes_to_stand_in_it(bool isNew)
    {
        Floor();
        var crate = Crate(new Vector3(0, 0.5f, 0));
        var wall = Block("wall", new Vector3(20, 0.5f, 0), Vector3.One);
        Steps(200);
        Assert.True(crate.IsAsleep);
        if (isNew)
            Block("new wall", new Vector3(0.8f, 0.5f, 0), Vector3.One);
        else
            wall.Position = new Vector3(0.8f, 0.5f, 0);
        Steps(100);
        // The wall begins at x = 0.3 and the crate reached to 0.5, so it must go back by 0.2 m.
        // The range allows 0.05 m of remaining overlap, but no crate that is flung away.
        Assert.InRange(crate.Position.X, -1, -0.15f);
    }

    [Theory]
    [MemberData(nameof(Changes))]
    public void A_sleeping_crate_falls_when_what_held_it_may_no_longer_do_so(string what, Action<Collider, Collider> change)
    {
        // Layers 4 and 8 must be apart beforehand, since the "layer of an object" case does no
        // more than move the crate to layer 4.
        CollisionLayers.Set(4, 8, false);
        var floor = Floor().Require<BoxCollider>();
        floor.Object.Layer = 8;
        // So far from the middle, the crate has nothing below it once the "size" case shrinks the
        // floor to 1 m.
        var crate = Crate(new Vector3(30, 0.5f, 0));
        crate.Object.Layer = 3;
        Steps(150);
        Assert.True(crate.IsAsleep, $"{what}: it never came to rest.");
        change(crate.Object.Require<BoxCollider>(), floor);
        Steps(30);
        Assert.True(crate.Position.Y < -1, $"{what}: the crate still stands at {crate.Position}.");
    }

    [Theory]
    [InlineData("layers")]
    [InlineData("crate")]
    [InlineData("floor")]
    public void Layers_and_pairs_that_meet_again_hold_what_is_between_them(string by)
    {
        var floor = Floor();
        floor.Layer = 8;
        // Without gravity the crate stays in place while nothing holds it. Gravity comes back only
        // after the two meet again, so a pair that stayed apart would show as a fall.
        var crate = Crate(new Vector3(0, 0.5f, 0), body => body.UsesGravity = false);
        Separate(true);
        Steps(5);
        Separate(false);
        crate.UsesGravity = true;
        Steps(50);
        AssertNear(new Vector3(0, 0.5f, 0), crate.Position);

        void Separate(bool apart)
        {
            var (first, second) = (crate.Object.Require<BoxCollider>(), floor.Require<BoxCollider>());
            if (by == "layers")
                CollisionLayers.Set(0, 8, !apart);
            else if (by == "crate")
                first.Ignore(second, apart);
            else
                second.Ignore(first, apart);
        }
    }
}
