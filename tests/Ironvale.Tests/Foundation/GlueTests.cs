/*
 * Checks how glued objects follow an owner that isn't their parent. The tests glue smoke or other
 * scene objects to a tank through glueHelper, change the owner's pose and then call GameLoop.Step,
 * because followers are moved in a frame and not by the assignment itself. The owner's glue
 * component lists its followers in rumTimeLinkedobjects, and a follower's GlueLink points back to
 * that glue, so both sides have to agree when something is replaced, released or destroyed.
 */
namespace Ironvale.Tests.Foundation;

public class GlueTests : GameTest
{
    private readonly SceneObject tank;
    private readonly SceneObject smoke;

    public GlueTests()
    {
        tank = new SceneObject("tank");
        smoke = new SceneObject("smoke");
    }

    [Fact]
    public void Glued_copies_sit_on_their_owner_and_may_face_the_other_way()
    {
        glueHelper.AddGlueCenter(tank, smoke, turned: true);
        glueHelper.AddGlue(tank, smoke, new Vector3(0, 0, 9)); // the smoke is attached already, so nothing changes
        // The turned smoke has to face away from its owner: 90 + 180 = 270 degrees.
        tank.SetPose(new Vector3(1, 0, 2), Rotations.FromEuler(0, 90, 0));
        GameLoop.Step();
        Assert.Equal(new Vector3(1, 0, 2), smoke.Position);
        Assert.Equal(270, Rotations.ToEuler(smoke.Rotation).Y, 3);
        Assert.Null(smoke.Parent);
    }

    [Fact]
    public void Other_glued_objects_keep_their_distance_and_turn_with_their_owner()
    {
        tank.Rotation = Rotations.FromEuler(0, 30, 0);
        smoke.SetPose(new Vector3(0, 0, 2), Rotations.FromEuler(0, 45, 0));
        glueHelper.AddGlue(tank, smoke);
        // The owner turns by 120 - 30 = 90 degrees, which swings the smoke from (0, 0, 2) to (2,
        // 0, 0). The yaw expected below is those 90 degrees alone; the smoke's own 45 degrees at
        // the time of glueing aren't added.
        tank.Rotation = Rotations.FromEuler(0, 120, 0);
        GameLoop.Step();
        Assert.True(Vector3.Distance(new Vector3(2, 0, 0), smoke.Position) < 0.001f);
        Assert.Equal(90, Rotations.ToEuler(smoke.Rotation).Y, 2);
    }

    [Fact]
    public void A_glued_object_stays_where_it_is_until_its_owner_has_moved_a_centimetre()
    {
        glueHelper.AddGlueCenter(tank, smoke);
        GameLoop.Step();
        tank.Position = new Vector3(0.009f, 0, 0);
        GameLoop.Step();
        Assert.Equal(0, smoke.Position.X);
        // This is only 0.002 beyond the last frame's position but 0.011 from the pose last
        // followed, so small movements must add up instead of being compared frame by frame.
        tank.Position = new Vector3(0.011f, 0, 0);
        GameLoop.Step();
        Assert.Equal(0.011f, smoke.Position.X);
        // A turn counts without any movement, even one as small as 0.02 degrees.
        tank.Rotation = Rotations.FromEuler(0, 0.02f, 0);
        GameLoop.Step();
        Assert.Equal(tank.Rotation, smoke.Rotation);
    }

    [Fact]
    public void A_destroyed_object_releases_its_glued_objects_and_never_stops_an_earlier_owner()
    {
        var other = new SceneObject("other tank");
        var shield = new SceneObject("shield");
        glueHelper.AddGlueCenter(tank, smoke);
        // The smoke now has two owners in turn. Its destruction must not keep the tank, the
        // earlier one, from carrying its shield in the next frame.
        glueHelper.AddGlueCenter(other, smoke);
        glueHelper.AddGlueCenter(tank, shield);
        smoke.Destroy();
        Assert.Empty(other.Require<glue>().rumTimeLinkedobjects);
        tank.Position = Vector3.UnitX;
        GameLoop.Step();
        Assert.Equal(Vector3.UnitX, shield.Position);
        Assert.Empty(Complaints);

        glueLinkHelper.RemoveGlueLink(shield);
        Assert.Empty(tank.Require<glue>().rumTimeLinkedobjects);
        glueHelper.RemoveGlue(shield, tank); // the shield has no glue
        Assert.Null(shield.Get<glue>());
    }

    [Fact]
    public void A_new_soldier_replaces_all_earlier_ones_on_the_vehicle()
    {
        glueHelper.AddGlueCenter(tank, smoke);
        glueHelper.AddGlueCenter(tank, new SceneObject("a"));
        var soldier = new SceneObject("b");
        var glue = glueHelper.AddGlueCenter(tank, soldier, turned: false, removePrevious: true);
        Assert.Equal(soldier, Assert.Single(glue.rumTimeLinkedobjects).m_Transform);
        Assert.Same(glue, soldier.Require<GlueLink>().glueRef);
    }

    [Fact]
    public void Instances_of_a_template_carry_their_parts_along()
    {
        var pod = new Template("pod of cargo", static pod =>
        {
            var cargo = new SceneObject("cargo", pod) { LocalPosition = Vector3.UnitY };
            pod.Add(new glue { m_objectsP = [cargo] });
        }).Make();
        GameLoop.Step();
        // Without a parent, only the glue can carry the cargo: its offset (0, 1, 0) plus the pod's
        // move (0, 0, 1) gives (0, 1, 1).
        pod.Children[0].SetParent(null);
        pod.Position = Vector3.UnitZ;
        GameLoop.Step();
        Assert.Equal(new Vector3(0, 1, 1), Scenes.Find("/cargo")!.Position);
    }
}
