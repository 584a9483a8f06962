/*
 * Tests joints on a doll of eleven capsules, one on the root and one on each limb, linked as a
 * tree of scene objects. The constructor builds the doll afresh for each test, held in place, with
 * its bodies kinematic and its colliders triggers. SetLoose flips both for the whole tree and so
 * hands the doll to the simulation or takes it back. The tests then step the world and compare
 * local positions and rotations with the pose that Limbs describes.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

public class JointTests : PhysicsTest
{
    /// <summary>
    /// Parents must come before their children, because Build looks each parent up by path. The
    /// positions are relative to the parent and serve again as the rest pose when a test checks
    /// that no limb is torn off.
    /// </summary>
    private static readonly (string Path, Vector3 At)[] Limbs =
    [
        ("Spine", new(0, 0.1f, 0)), ("Spine/Head", new(0, 0.5f, 0)),
        ("Spine/LeftArm", new(-0.3f, 0.4f, 0)), ("Spine/LeftArm/Fore", new(0, -0.35f, 0)),
        ("Spine/RightArm", new(0.3f, 0.4f, 0)), ("Spine/RightArm/Fore", new(0, -0.35f, 0)),
        ("LeftLeg", new(-0.13f, -0.1f, 0)), ("LeftLeg/Shin", new(0, -0.42f, 0)),
        ("RightLeg", new(0.13f, -0.1f, 0)), ("RightLeg/Shin", new(0, -0.42f, 0)),
    ];

    private readonly SceneObject doll;

    public JointTests()
    {
        // Limbs must not meet each other: a leg stands only 0.13 m beside the root's capsule, less
        // than two radii of 0.09 m, so they would push each other apart.
        CollisionLayers.Set(22, 22, meet: false);
        doll = Build();
    }

    private static SceneObject Build()
    {
        var doll = new SceneObject("Doll") { Position = new(0, 1, 0) };
        AddLimb(doll);
        foreach (var (path, at) in Limbs)
        {
            var slash = path.LastIndexOf('/');
            // "Spine/LeftArm/Fore" has its last slash at 13, which gives the parent
            // "Spine/LeftArm" and the name "Fore". Without a slash the index is -1, so the parent
            // is the doll and the whole path is the name.
            var parent = slash < 0 ? doll : doll.Find(path.AsSpan(0, slash));
            var limb = new SceneObject(path[(slash + 1)..], parent) { LocalPosition = at };
            AddLimb(limb);
            limb.Add(new Joint
            {
                Hinge = limb.Name is "Fore" or "Shin" ? Vector3.UnitX * (limb.Name == "Fore" ? -1 : 1) : null,
            });
        }
        return doll;
    }

    [Fact]
    public void A_doll_that_is_thrown_about_holds_together_bends_only_as_it_may_and_comes_to_rest()
    {
        Floor();
        Steps(10);
        // Exact equality is meant: a kinematic doll must not move at all, not even by rounding.
        Assert.Equal(new Vector3(0, 1, 0), doll.Position);

        // One arm is raised and one knee is bent when the doll begins to fall.
        doll.Find("Spine/LeftArm")!.LocalRotation = Rotations.FromEuler(-50, 0, 0);
        doll.Find("LeftLeg/Shin")!.LocalRotation = Rotations.FromEuler(70, 0, 0);
        SetLoose(true);
        doll.Require<Body>().Push(new Vector3(60, 120, 40));
        doll.Find("Spine/Head")!.Require<Body>().Push(new Vector3(-30, 0, 0));
        for (var i = 0; i < 100; i++)
        {
            Steps(1);
            foreach (var (path, at) in Limbs)
            {
                var limb = doll.Find(path)!;
                Assert.True(Vector3.Distance(at, limb.LocalPosition) < 0.1f, $"{path} is torn off: {limb.LocalPosition}");
                var down = Vector3.Transform(-Vector3.UnitY, limb.LocalRotation);
                var (least, most) = limb.Name is "Fore" or "Shin" ? (-30, 135) : (-1, 85);
                var bend = Rotations.Angle(-Vector3.UnitY, down);
                // Angle has no sign, so the side to which the limb points supplies it. A shin
                // turned by 70 degrees about x points to negative z and counts as +70; a forearm
                // counts as positive towards positive z, as its hinge is reversed.
                if (limb.Name is "Fore" or "Shin")
                    bend *= MathF.Sign(limb.Name == "Fore" ? down.Z : -down.Z);
                Assert.True(bend > least && bend < most, $"{path} is bent by {bend:0}°.");
            }
        }
        Assert.InRange(Vector3.Distance(doll.Position, new Vector3(0, 1, 0)), 0.5f, 10);
        Steps(300);
        Assert.All(doll.GetAllInTree<Body>(), body => Assert.True(body.IsAsleep, $"{body} still moves."));
        Assert.InRange(doll.Position.Y, 0, 0.5f);
    }

    [Fact]
    public void A_doll_that_gets_up_again_is_held_by_nothing_but_its_code()
    {
        SetLoose(true);
        Steps(20);
        SetLoose(false);
        doll.Position = new(50, 1, 0);
        // The head is put 0.4 m above its place in Limbs, so a joint that still pulled would show
        // in the exact comparison below.
        doll.Find("Spine/Head")!.LocalPosition = new(0, 0.9f, 0);
        Steps(20);
        Assert.Equal(new Vector3(50, 1, 0), doll.Position);
        Assert.Equal(new Vector3(0, 0.9f, 0), doll.Find("Spine/Head")!.LocalPosition);

        doll.Active = false;
        doll.Destroy();
        Steps(1);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_figure_that_stands_again_costs_the_simulation_nothing()
    {
        SetLoose(true);
        Steps(10);
        SetLoose(false);
        Assert.All(doll.GetAllInTree<Body>(), static limb => Assert.Null(limb.Rigid));
    }

    [Theory]
    [InlineData(true, 20)]
    [InlineData(false, 60)]
    public void A_limb_twists_and_swings_only_as_far_as_it_may(bool twists, float most)
    {
        var limb = doll.Find("Spine/Head")!;
        // Only the head is set free. The spine stays kinematic, so the head's local rotation is
        // measured against a parent that holds still.
        limb.Require<Collider>().IsTrigger = doll.Find("Spine")!.Require<Collider>().IsTrigger = false;
        var body = limb.Require<Body>();
        body.IsKinematic = false;
        body.UsesGravity = false;
        Steps(1);
        body.Spin = twists ? new Vector3(0, 400, 0) : new Vector3(400, 0, 0);
        var farthest = 0f;
        for (var i = 0; i < 100; i++)
        {
            Steps(1);
            farthest = MathF.Max(farthest, Rotations.Angle(Quaternion.Identity, limb.LocalRotation));
        }
        // The range is wide because the limit may give a little: 14 to 28 degrees for the twist,
        // 42 to 84 for the swing. The lower bound proves that the limb turned at all.
        Assert.InRange(farthest, most * 0.7f, most * 1.4f);
    }

    private static void AddLimb(SceneObject limb)
    {
        limb.Layer = 22;
        // The spine and head reach up from their pivot and other limbs hang down from it. With a
        // length of 0.38 m the capsule spans 0.01 to 0.39 m from the joint.
        limb.Add(new CapsuleCollider
        {
            Radius = 0.09f,
            Length = 0.38f,
            Centre = new(0, limb.Name is "Spine" or "Head" ? 0.2f : -0.2f, 0),
            IsTrigger = true,
            IsLimb = true,
        });
        limb.Add(new Body { Mass = 6, SpinDamping = 3, IsKinematic = true });
    }

    private void SetLoose(bool isLoose)
    {
        foreach (var body in doll.GetAllInTree<Body>())
            body.IsKinematic = !isLoose;
        foreach (var collider in doll.GetAllInTree<Collider>())
            collider.IsTrigger = !isLoose;
    }
}
