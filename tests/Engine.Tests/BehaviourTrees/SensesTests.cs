/*
 * Checks what a unit sees and hears through Senses. The sight test builds a scene from the name of
 * its case: a unit at the origin looking along Z, a target 10 units ahead and perhaps something
 * between them. It then shifts the whole scene, steps the physics and asks once. The hearing test
 * plays a clip on a child of the target and asks before, during and after it.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.BehaviourTrees;

public class SensesTests : World
{
    [Theory]
    [InlineData("in the open", true)]
    [InlineData("45 degrees aside", false)]
    [InlineData("behind, with eyes all around", true)]
    [InlineData("too far away", false)]
    [InlineData("far above", true)]
    [InlineData("behind a wall", false)]
    [InlineData("behind glass", true)]
    [InlineData("within a zone", true)]
    [InlineData("behind a comrade", false)]
    [InlineData("without a body, behind a wall", true)]
    [InlineData("inactive", false)]
    public void A_target_is_seen(string where, bool seen)
    {
        Layers.Define(new Dictionary<string, int> { ["Glass"] = 5 });
        var unit = Block("unit", Vector3.Zero);
        // The gun stands in the line of sight but belongs to the unit, so it must not block its
        // view.
        Block("own gun", new(0, 0, 1)).SetParent(unit);
        var target = new SceneObject("target") { Position = new(0, 0, 10) };
        // The trunk is attached before the target is moved below, so it goes along. Without it,
        // the target has no collider and is seen even through the wall.
        if (!where.StartsWith("without"))
            Block("trunk", new(0, 0, 10)).SetParent(target);
        switch (where)
        {
            case "45 degrees aside":
                // This is exactly half of the 90 degree view; the edge counts as outside.
                target.Position = new(7, 0, 7);
                break;
            case "behind, with eyes all around":
                target.Position = new(0, 0, -10);
                break;
            case "too far away":
                // The target stands exactly at the range of 20, which already is too far.
                target.Position = new(0, 0, 20);
                break;
            case "far above":
                // The straight distance is about 20.6, beyond the range of 20, but along the
                // ground it is 19. Height does not count.
                target.Position = new(0, 8, 19);
                break;
            case "behind glass":
                Block("glass", new(0, 0, 5)).Layer = 5;
                break;
            case "within a zone":
                Block("zone", new(0, 0, 8)).Get<BoxCollider>()!.IsTrigger = true;
                break;
            case "behind a comrade":
                var limb = Block("comrade", new(0, 0, 5)).Get<BoxCollider>()!;
                // Triggers are looked through, as the zone shows, unless they are limbs: a
                // comrade's body does block the view.
                limb.IsTrigger = true;
                limb.IsLimb = true;
                break;
            case "inactive":
                target.Active = false;
                break;
            // Serves both cases with a wall, with and without a body.
            case var behind when behind.Contains("wall"):
                Block("wall", new(0, 0, 5));
                break;
        }
        // All objects are moved away from the origin together, which must not change what the unit sees.
        foreach (var root in Scenes.FindAll<BoxCollider>(true).Select(box => box.Object.Root).Append(target).Distinct().ToList())
            root.Position += new Vector3(40, 0, -30);
        GameLoop.Step(Clock.PhysicsStep);
        var view = where.StartsWith("behind, with") ? 360 : 90;
        Assert.Equal(seen, Senses.CanSee(unit, Vector3.Zero, view, 20, target, Vector3.Zero, Layers.Mask("Glass")));
    }

    [Fact]
    public void A_target_is_heard_while_it_makes_a_sound_that_carries()
    {
        var target = new SceneObject("target");
        // The loader throws, so the test also shows that a clip can play and be heard without its
        // samples being loaded.
        var clip = new AudioClip("shout", 1, () => throw new InvalidOperationException("no sound device is open"));
        var source = new SceneObject("voice", target).Add(new AudioSource { Clip = clip });
        Assert.False(Senses.CanHear(new(20, 0, 0), target, 0.05f));
        source.Play();
        Assert.True(Senses.CanHear(new(20, 0, 0), target, 0.05f));
        // At 20 units the sound's loudness lies between the two thresholds, 0.05 and 0.6.
        Assert.False(Senses.CanHear(new(20, 0, 0), target, 0.6f));
        // The clip lasts one second, so it has ended by now.
        GameLoop.StepFor(1.2);
        Assert.False(Senses.CanHear(new(20, 0, 0), target, 0.05f));
    }

    private static SceneObject Block(string name, Vector3 at)
    {
        var block = new SceneObject(name) { Position = at };
        block.Add<BoxCollider>();
        return block;
    }
}
