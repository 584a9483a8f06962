/*
 * Gives the bones of a soldier a collider, a body and, except for the hips, a joint to hold them.
 * SoldierBones.Build must have made the bones first, since they are found by path. The masses add
 * up to 75.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Soldiers;

/// <summary>Adds the eleven jointed bodies, such as the head and the forearms, whose physics let a soldier fall limply.</summary>
internal static class SoldierLimbs
{
    public static void Add(SceneObject model)
    {
        // The hips are the root of the limbs, so they have no joint.
        Add(SoldierBones.Hips, 14, new(0.4f, 0.24f, 0.26f), 0);
        Add(SoldierBones.Spine, 20, new(0.5f, 0.5f, 0.3f), 0.25f, new Joint { Axis = Vector3.UnitY, Swing = 30, Twist = 25 });
        Add(SoldierBones.Head, 5, new(0.38f, 0.42f, 0.38f), 0.22f, new Joint { Axis = Vector3.UnitY, Swing = 40, Twist = 50 });
        foreach (var (arm, forearm) in (ReadOnlySpan<(string, string)>)
            [(SoldierBones.LeftArm, SoldierBones.LeftForearm), (SoldierBones.RightArm, SoldierBones.RightForearm)])
        {
            Add(arm, 3, new(0.16f, 0.3f, 0.16f), -0.14f, new Joint { Swing = 115, Twist = 60 });
            // Elbows and knees hinge about opposite directions of x, so they bend opposite ways,
            // each up to 130 degrees.
            Add(forearm, 2, new(0.14f, 0.36f, 0.14f), -0.18f, new Joint { Hinge = -Vector3.UnitX, HingeTo = 130 });
        }
        foreach (var (leg, shin) in (ReadOnlySpan<(string, string)>)
            [(SoldierBones.LeftLeg, SoldierBones.LeftShin), (SoldierBones.RightLeg, SoldierBones.RightShin)])
        {
            Add(leg, 8, new(0.19f, 0.36f, 0.2f), -0.17f, new Joint { Swing = 75, Twist = 20 });
            // The box reaches from the knee to 0.42 below it, which is the sole, so the foot needs
            // no body of its own.
            Add(shin, 5, new(0.17f, 0.42f, 0.2f), -0.21f, new Joint { Hinge = Vector3.UnitX, HingeTo = 130 });
        }

        void Add(string path, float mass, Vector3 size, float middle, Joint? joint = null)
        {
            // A missing bone is not handled here: the next line would throw.
            var bone = model.Find(path)!;
            bone.Layer = Layers.Number("ragdoll");
            bone.Add(new BoxCollider { Size = size, Centre = new(0, middle, 0), IsTrigger = true, IsLimb = true });
            // Bodies start kinematic, so physics does not move them yet.
            bone.Add(new Body { Mass = mass, IsKinematic = true, Damping = 0.3f, SpinDamping = 4 });
            if (joint is not null)
                bone.Add(joint);
        }
    }
}
