/*
 * Checks that trigger colliders on a tree of kinematic bodies follow their parents' moves and can
 * be switched off one by one. The constructor builds the figure, and the tests move the root or
 * the shoulder, step the world and then look for limbs by name. Met does this with a ray along z,
 * so a limb is found only where its 0.2 m box crosses that line.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

/// <summary>Tests colliders on the bones of a figure, whose arm hangs on a shoulder, and the shoulder on the hips.</summary>
public class LimbTests : PhysicsTest
{
    private readonly SceneObject figure;
    private readonly SceneObject arm;

    public LimbTests()
    {
        figure = new SceneObject("figure") { Position = new(0, 1, 0) };
        var hips = AddLimb("hips", figure, Vector3.Zero);
        // The shoulder has neither collider nor body, so the arm must follow a parent that the
        // simulation does not know. The arm starts at (0.8, 1.5, 0): 0.3 + 0.5 across and 1 + 0.5
        // up.
        var shoulder = new SceneObject("shoulder", hips) { LocalPosition = new(0.3f, 0.5f, 0) };
        arm = AddLimb("arm", shoulder, new(0.5f, 0, 0));
        AddLimb("shin", AddLimb("thigh", hips, new(0, -0.4f, 0)), new(0, -0.5f, 0));
        AddLimb("head", hips, new(0, 0.3f, 0));
    }

    [Fact]
    public void A_figure_whose_arm_passes_through_a_zone_touches_it_and_leaves_it_again()
    {
        var zone = Block("zone", new(1, 1.5f, 5), new(0.6f, 0.6f, 2));
        zone.Require<BoxCollider>().IsTrigger = true;
        var witness = zone.Add<Witness>();
        // The figure goes 10 m along z through a zone that spans z from 4 to 6. The zone begins at
        // x = 0.7, so only the arm, between 0.7 and 0.9, can enter it.
        Steps(100, () => figure.Position += new Vector3(0, 0, 0.1f));
        Assert.Equal("+arm -arm", witness.Told);
    }

    [Fact]
    public void A_limb_is_met_where_it_is_after_each_step_however_it_got_there()
    {
        Steps(1);
        Assert.Equal("arm", Met(new(0.8f, 1.5f, -5)));
        // The quarter turn about z swings the arm from beside the shoulder to above it, to (0.3,
        // 2, 0).
        arm.Parent!.LocalRotation = Rotations.FromEuler(0, 0, 90);
        Steps(1);
        Assert.Null(Met(new(0.8f, 1.5f, -5)));
        Assert.Equal("arm", Met(new(0.3f, 2, -5)));

        figure.Position = new(30, 1, 0);
        Steps(1);
        Assert.Equal("arm", Met(new(30.3f, 2, -5)));
        Assert.Equal("shin", Met(new(30, 0.1f, -5)));

        // The arm still moves with the figure after the collider of the hips has been switched off.
        arm.Root.Find("hips")!.Require<BoxCollider>().Enabled = false;
        figure.Position = new(60, 1, 0);
        Steps(1);
        Assert.Equal("arm", Met(new(60.3f, 2, -5)));
        Assert.Null(Met(new(60, 1, -5)));
    }

    [Fact]
    public void A_limb_that_is_switched_off_or_on_another_layer_hides_no_other()
    {
        arm.Root.Find("hips/head")!.Layer = 20;
        Steps(1);
        Assert.Equal("hips", Met(new(0, 1, -5), layers: 1));
        Assert.Null(Met(new(0, 1.3f, -5), layers: 1));
        arm.Require<BoxCollider>().Enabled = false;
        // No step comes between the switch and this ray, so switching a collider off must count at
        // once.
        Assert.Null(Met(new(0.8f, 1.5f, -5)));
        Assert.Equal("hips", Met(new(0, 1, -5)));
        Assert.Equal("shin", Met(new(0, 0.1f, -5)));
    }

    private static string? Met(Vector3 from, int layers = Probe.UsualLayers) =>
        Probe.Ray(from, Vector3.UnitZ, 10, layers, out var hit) ? hit.Collider.Name : null;

    private static SceneObject AddLimb(string name, SceneObject parent, Vector3 at)
    {
        var limb = new SceneObject(name, parent) { LocalPosition = at };
        limb.Add(new BoxCollider { Size = new(0.2f, 0.2f, 0.2f), IsTrigger = true, IsLimb = true });
        limb.Add(new Body { IsKinematic = true });
        return limb;
    }
}
