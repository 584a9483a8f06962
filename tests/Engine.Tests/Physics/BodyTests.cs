/*
 * Checks how a Body moves, turns, sleeps and collides, and how it stays in step with its object,
 * its colliders and the hierarchy. A test builds crates, blocks or bare bodies, lets Steps run the
 * simulation and compares the places reached with values worked out by hand. Fifty steps of 0.02 s
 * make one second, so a velocity in metres per second is also the way covered in fifty steps.
 * Float switches gravity off where it would hide the effect in question.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

public class BodyTests : PhysicsTest
{
    /// <summary>
    /// Each row holds a name for the failure message, what is done to a crate of 10 kg at the
    /// origin, and the way it should cover in one second. An impulse of 20 gives 20 / 10 = 2 m/s,
    /// and a force of 1000 acting for one step of 0.02 s gives the same.
    /// </summary>
    public static TheoryData<string, Action<Body>, Vector3> Motions => new()
    {
        { "falls", body => { }, new Vector3(0, -9.81f / 2, 0) },
        { "floats", body => body.UsesGravity = false, Vector3.Zero },
        { "velocity", body => Float(body).Velocity = new Vector3(3, 0, 0), new Vector3(3, 0, 0) },
        { "impulse", body => Float(body).Push(new Vector3(0, 0, 20)), new Vector3(0, 0, 2) },
        { "force for one step", body => Float(body).AddForce(new Vector3(0, 0, 1000)), new Vector3(0, 0, 2) },
        { "damping", body =>
        {
            // So strong a damping stops the body after a few centimetres, within the tolerance of
            // the test.
            Float(body).Damping = 50;
            body.Velocity = new Vector3(3, 0, 0);
        }, Vector3.Zero },
        { "frozen height", body =>
        {
            body.Frozen = Freeze.MoveY;
            body.Velocity = new Vector3(3, 0, 0);
        }, new Vector3(3, 0, 0) },
        { "kinematic", body =>
        {
            // The order matters: a velocity set before the body becomes kinematic is dropped,
            // while one set afterwards, as in the next row, moves it.
            body.Velocity = new Vector3(3, 0, 0);
            body.IsKinematic = true;
        }, Vector3.Zero },
        { "kinematic with velocity", body =>
        {
            body.IsKinematic = true;
            body.Velocity = new Vector3(3, 0, 0);
        }, new Vector3(3, 0, 0) },
        { "kinematic and pushed", body => { body.IsKinematic = true; body.Push(new Vector3(50, 0, 0)); }, Vector3.Zero },
        { "back from kinematic", body =>
        {
            body.IsKinematic = true;
            body.IsKinematic = false;
        }, new Vector3(0, -9.81f / 2, 0) },
        { "back from kinematic with velocity", body =>
        {
            Float(body).IsKinematic = true;
            body.Velocity = new Vector3(3, 0, 0);
            // The velocity of a kinematic body is not handed on when it becomes an ordinary one
            // again, so this body stays where it is.
            body.IsKinematic = false;
        }, Vector3.Zero },
        { "blast", body => Float(body).Blast(40, new Vector3(-1.5f, 0, 0), 2), new Vector3(2, 0, 0) },
        { "blast at a body in a wide trigger", body =>
        {
            // A blast weakens with the distance to the nearest surface: the face of the crate is 1
            // m away, half the radius of 2, so 40 * 0.5 / 10 = 2 m/s. The wide trigger would bring
            // that distance to zero and must not count beside a solid collider. A crate that is
            // itself a trigger has no solid one, so it gets no second trigger.
            if (!Float(body).Object.Require<BoxCollider>().IsTrigger)
                body.Object.Add(new SphereCollider { Radius = 5, IsTrigger = true });
            body.Blast(40, new Vector3(-1.5f, 0, 0), 2);
        }, new Vector3(2, 0, 0) },
        { "blast too far away", body => Float(body).Blast(40, new Vector3(-3, 0, 0), 2), Vector3.Zero },
        { "blast from within", body => Float(body).Blast(40, Vector3.Zero, 2), new Vector3(0, 4, 0) },
    };

    /// <summary>
    /// Each change brings the board under x = 5, where the crate will fall. A board 11 m long
    /// reaches from -5.5 to 5.5.
    /// </summary>
    public static TheoryData<string, Action<SceneObject>> ChangesOfShelves => new()
    {
        { "moved", shelf => shelf.Position = new Vector3(5, 2, 0) },
        { "its board moved", shelf => shelf.Children[0].LocalPosition = new Vector3(5, 0, 0) },
        { "its board lengthened", shelf => shelf.Children[0].Require<BoxCollider>().Size = new Vector3(11, 1, 1) },
        { "its board scaled", shelf => shelf.Children[0].LocalScale = new Vector3(11, 1, 1) },
    };

    /// <summary>Physics steps leave out things that nothing moves.</summary>
    [Theory]
    [MemberData(nameof(ChangesOfShelves))]
    public void A_shelf_that_has_stood_still_for_long_holds_crates_where_it_is_after_a_change(
        string what, Action<SceneObject> change)
    {
        var shelf = new SceneObject("shelf") { Position = new Vector3(0, 2, 0) };
        Block("board", shelf.Position, Vector3.One, shelf);
        shelf.Add(new Body { IsKinematic = true });
        // The shelf rests, is lifted and rests again, twice, so that the change meets a body that
        // has already gone from moving to resting.
        for (var i = 0; i < 2; i++)
        {
            Steps(20);
            shelf.Position += Vector3.UnitY;
        }
        Steps(20);
        change(shelf);
        // Read after the change, because the lifts have brought the shelf to 4 and one of the
        // changes puts it back to 2. Half a board and half a crate make the 1 m.
        var height = shelf.Position.Y + 1;
        var crate = Crate(new Vector3(5, height, 0));
        Steps(50);
        Assert.True(MathF.Abs(crate.Position.Y - height) < 0.05f, $"{what}: the crate fell to {crate.Position}.");
    }

    [Fact]
    public void A_body_on_another_one_keeps_its_own_way_whichever_of_them_came_first()
    {
        var carrier = new SceneObject("carrier");
        // The rider gets its body before its parent does, the reverse of the order in the test
        // with hips and arm. Its own velocity alone decides its way, so it gains nothing along X.
        var rider = new SceneObject("rider", carrier).Add(new Body { IsKinematic = true, Velocity = Vector3.UnitZ });
        carrier.Add(new Body { IsKinematic = true, Velocity = Vector3.UnitX });
        Steps(50);
        AssertNear(Vector3.UnitX, carrier.Position);
        AssertNear(Vector3.UnitZ, rider.Position);
    }

    [Fact]
    public void Resting_bodies_that_are_moved_and_switched_off_in_one_step_stay_until_they_are_used_again()
    {
        var shells = Enumerable.Range(0, 3).Select(_ => new SceneObject("shell").Add(new Body { IsKinematic = true })).ToList();
        // These steps let the bodies come to rest before they are given a velocity and switched
        // off at once.
        Steps(2);
        foreach (var shell in shells)
        {
            shell.Velocity = Vector3.UnitX;
            shell.Object.Active = false;
        }
        Steps(2);
        Assert.All(shells, static shell => Assert.Equal(Vector3.Zero, shell.Position));
        foreach (var shell in shells)
        {
            shell.Object.Active = true;
            // The velocity is given again after the objects are switched on, and fifty steps then
            // have to carry them exactly one metre.
            shell.Velocity = Vector3.UnitX;
        }
        Steps(50);
        Assert.All(shells, static shell => AssertNear(Vector3.UnitX, shell.Position));
        Assert.Empty(Complaints);
    }

    [Theory]
    [MemberData(nameof(Motions))]
    public void In_one_second_a_body_comes_where_its_settings_and_pushes_bring_it(string what, Action<Body> setUp, Vector3 way)
    {
        // The same row must hold for a solid crate and for one that is only a trigger. The first
        // is destroyed before the second is made in the same place.
        foreach (var hasSolid in new[] { true, false })
        {
            var body = Crate(Vector3.Zero, b => b.Mass = 10, trigger: !hasSolid);
            setUp(body);
            Steps(50);
            Assert.True(
                Vector3.Distance(way, body.Position) < 0.15f,
                $"{what}, {hasSolid}: it came to {body.Position} instead of {way}.");
            body.Object.Destroy();
        }
    }

    [Fact]
    public void Spin_and_torque_turn_a_body_and_a_hit_off_its_middle_does_too()
    {
        var twisted = Float(Crate(new Vector3(10, 0, 0)));
        Steps(1);
        // The mass changes after the body has been simulated, so its resistance to turning has to
        // grow with it.
        twisted.Mass = 10;
        twisted.AddTorque(new Vector3(0, 100, 0));
        var fixedOne = Float(Crate(new Vector3(30, 0, 0), body => body.IsKinematic = true));
        // Torque and push on a kinematic body are lost, and must not take effect later when it
        // becomes an ordinary one.
        fixedOne.AddTorque(new Vector3(0, 10, 0));
        fixedOne.Push(new Vector3(0, 0, 1), fixedOne.Position - Vector3.UnitX / 2);
        fixedOne.IsKinematic = false;
        var spun = Float(Crate(Vector3.Zero));
        spun.SpinDamping = 0;
        spun.Spin = new Vector3(0, 90, 0);
        var hit = Float(Crate(new Vector3(20, 0, 0)));
        hit.Push(new Vector3(0, 0, 1), hit.Position - Vector3.UnitX / 2);
        Steps(50);
        Assert.Equal(90, Rotations.ToEuler(spun.Rotation).Y, 0.5f);
        Assert.Equal(Vector3.Zero, fixedOne.Spin);
        // A cube of one kilogram with sides of one metre has a moment of inertia of 1/6.
        Assert.Equal(10 * 0.02f * 6 * Rotations.ToDegrees, twisted.Spin.Y, 5f);
        // A push of 1 at half a metre from the middle gives 0.5 * 6 = 3 rad/s, about 172 degrees a
        // second. The wide tolerance allows for the damping of the spin, which only the crate
        // called spun has switched off.
        Assert.Equal(0.5f * 6 * Rotations.ToDegrees, hit.Spin.Y, 12f);
    }

    [Fact]
    public void A_body_sent_to_sleep_stays_in_the_air_until_something_hits_it()
    {
        var piece = Crate(new Vector3(0, 5, 0));
        piece.Sleep();
        Steps(100);
        Assert.True(piece.IsAsleep);
        AssertNear(new Vector3(0, 5, 0), piece.Position);
        // A blast counts as a hit and wakes the piece, which then falls past zero, as there is no
        // floor.
        piece.Blast(3, new Vector3(0, 4, 0), 5);
        Steps(2);
        Assert.False(piece.IsAsleep);
        Steps(100);
        Assert.True(piece.Position.Y < 0);
        // Switching the object off and on must end the sleep. A free fall of 20 steps, or 0.4 s,
        // covers about 0.8 m, well past the 4.5 that is asked for.
        piece.Sleep();
        piece.Object.Active = false;
        piece.Object.Active = true;
        piece.Position = new Vector3(0, 5, 0);
        Steps(20);
        Assert.True(piece.Position.Y < 4.5f);
        var shelf = Crate(new Vector3(10, 5, 0));
        shelf.Sleep();
        // This crate drops 2 m onto the sleeping one, whose fall shows that a touch wakes it as
        // well.
        Crate(new Vector3(10, 8, 0));
        Steps(100);
        Assert.True(shelf.Position.Y < 0);
    }

    [Fact]
    public void A_body_turns_about_the_middle_of_its_colliders_and_not_of_its_object()
    {
        var bone = new SceneObject("bone");
        bone.Add(new BoxCollider { Centre = new Vector3(1, 0, 0), Size = new Vector3(2, 0.2f, 0.2f) });
        var body = Float(bone.Add<Body>());
        body.Spin = new Vector3(0, 180, 0);
        body.SpinDamping = 0;
        Steps(50);
        // Half a turn about the middle of the collider, at (1, 0, 0), carries the origin of the
        // object from 0 to 2.
        AssertNear(new Vector3(2, 0, 0), bone.Position, 0.05f);
        // From here the bone turns about its own origin, which therefore stays at (2, 0, 0).
        body.CentreOfMass = Vector3.Zero;
        Steps(50);
        AssertNear(new Vector3(2, 0, 0), bone.Position, 0.1f);
    }

    [Fact]
    public void Bodies_below_bodies_keep_their_own_places_and_parts_move_with_theirs()
    {
        var hips = new SceneObject("hips") { Position = new Vector3(0, 10, 0) };
        hips.Add(new SphereCollider { Radius = 0.2f });
        Float(hips.Add<Body>()).Velocity = new Vector3(1, 0, 0);
        var arm = new SceneObject("arm", hips) { LocalPosition = new Vector3(0, 0, 3) };
        arm.Add(new SphereCollider { Radius = 0.2f });
        Float(arm.Add<Body>()).Velocity = new Vector3(0, 0, 1);
        var turret = Block("turret", new Vector3(0, 12, 0), Vector3.One, hips);
        Steps(50);
        AssertNear(new Vector3(1, 10, 0), hips.Position);
        // The arm has a body of its own and goes from 3 to 4 along Z without following the hips
        // along X. The turret has none and is carried along.
        AssertNear(new Vector3(0, 10, 4), arm.Position);
        AssertNear(new Vector3(1, 12, 0), turret.Position);
        // Moving a part within its body has to move its collider too, which the ray from above
        // checks after one step.
        turret.LocalPosition = new Vector3(0, 2, 5);
        Steps(1);
        Assert.True(Probe.Ray(turret.Position + Up * 5, -Up, 10, Layers.Everything, out var hit));
        Assert.Equal("turret", hit.Collider.Name);
    }

    [Fact]
    public void A_collider_changes_its_body_with_its_place_in_the_hierarchy_and_when_bodies_come_and_go()
    {
        var tank = new SceneObject("tank");
        var wall = new SceneObject("wall") { Position = new Vector3(9, 0, 0) };
        var box = Block("plate", Vector3.Zero, Vector3.One, tank).Require<BoxCollider>();
        Assert.Null(box.Body);
        var body = Float(tank.Add<Body>());
        Assert.Same(body, box.Body);
        body.Velocity = new Vector3(0, 0, 1);
        Steps(50);
        Assert.True(Probe.Ray(new Vector3(0, 5, 1), -Up, 10, Layers.Everything, out _));
        // The new parent stands still, so the plate must stay at (0, 0, 1) while the tank it has
        // left moves on.
        box.Object.SetParent(wall);
        Steps(50);
        Assert.Null(box.Body);
        AssertNear(new Vector3(0, 0, 1), box.Position);
        box.Object.SetParent(tank);
        Steps(1);
        Assert.Same(body, box.Body);
        // A switched-off body counts as no body for its colliders, and destroying it in that state
        // must cause no complaint.
        body.Enabled = false;
        Assert.Null(box.Body);
        body.Destroy();
        Steps(5);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_object_moved_by_code_takes_its_body_along_and_keeps_its_velocity()
    {
        Floor();
        var crate = Crate(new Vector3(0, 0.5f, 0));
        Steps(100);
        crate.Position = new Vector3(5, 3, 5);
        crate.Rotation = Rotations.FromEuler(0, 45, 0);
        // The velocity is set after the move and has to survive it: one step upwards is only 0.02
        // m, within the tolerance.
        crate.Velocity = new Vector3(0, 1, 0);
        Steps(1);
        AssertNear(new Vector3(5, 3, 5), crate.Position, 0.05f);
        Steps(100);
        AssertNear(new Vector3(5, 0.5f, 5), crate.Position, 0.05f);
        Assert.Equal(45, Rotations.ToEuler(crate.Rotation).Y, 1f);
    }

    [Fact]
    public void A_pooled_thing_comes_back_at_rest_in_its_new_place()
    {
        Floor();
        var shell = Crate(new Vector3(0, 5, 0));
        shell.Velocity = new Vector3(9, 0, 0);
        Steps(10);
        shell.Object.Active = false;
        Assert.False(Probe.Ray(shell.Position + Up * 3, -Up, 5, Layers.Everything, out _));
        // The object is moved while it is switched off, and the ray must find it there as soon as
        // it is active, before any step has run.
        shell.Object.Position = new Vector3(-20, 3, 0);
        Steps(10);
        shell.Object.Active = true;
        Assert.True(Probe.Ray(new Vector3(-20, 6, 0), -Up, 5, Layers.Everything, out _));
        Steps(100);
        // Landing straight below x = -20 shows that the 9 m/s from its earlier use are gone.
        AssertNear(new Vector3(-20, 0.5f, 0), shell.Position, 0.05f);
    }

    /// <summary>
    /// Each act hands over a number that is infinite or undefined, or a default Quaternion, which
    /// is all zeros and so describes no rotation.
    /// </summary>
    public static TheoryData<Action<Body>> Nonsense =>
    [
        body => body.Position = new Vector3(float.NaN, 0, 0),
        body => body.Rotation = default,
        body => body.Velocity = new Vector3(0, float.PositiveInfinity, 0),
        body => body.MoveTo(new Vector3(0, 0, float.NaN)),
        body => body.TurnTo(default),
        body => body.Push(new Vector3(float.NaN)),
    ];

    [Theory]
    [MemberData(nameof(Nonsense))]
    public void Infinite_and_undefined_numbers_are_logged_and_change_no_body(Action<Body> act)
    {
        Floor();
        var victim = Crate(new Vector3(0, 0.5f, 0), name: "victim");
        // The neighbour comes to lie on the victim, so an undefined number that got into the
        // simulation could spread to it through the contact.
        var neighbour = Crate(new Vector3(0, 2, 0));
        Steps(5);
        act(victim);
        Steps(100);
        AssertNear(new Vector3(0, 0.5f, 0), victim.Position, 0.05f);
        AssertNear(new Vector3(0, 1.5f, 0), neighbour.Position, 0.05f);
        // Exactly one complaint may come, and it has to name the object.
        Assert.Contains("victim", Assert.Single(Complaints));
    }

    /// <summary>
    /// Returns the body it was given, so that the rows of Motions can go on with it in one
    /// expression.
    /// </summary>
    private static Body Float(Body body)
    {
        body.UsesGravity = false;
        return body;
    }
}
