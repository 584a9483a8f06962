namespace Ironvale.Engine.Animation;

/// <summary>Bones by their role, and the head that turns to what the figure looks at.</summary>
public sealed partial class Animator
{
    private Vector3 lookTarget;
    private LookWeights look;
    private (SceneObject? Bone, Quaternion Before, Quaternion After) turnedSpine;
    private (SceneObject? Bone, Quaternion Before, Quaternion After) turnedHead;

    /// <summary>Tells which bone is which; without one there are no roles and nobody looks at anything.</summary>
    public Skeleton? Skeleton { get; set; }

    /// <summary>
    /// Raised after <see cref="Posed"/> whenever the bones have taken a new pose: the moment to call <see cref="LookAt"/>.
    /// </summary>
    public Signal Reaching { get; } = new();

    /// <summary>Null when the figure has no such bone.</summary>
    public SceneObject? Bone(BoneRole role) => Skeleton?.PathOf(role) is { } path ? Object.Find(path) : null;

    /// <summary>Turns spine and head towards a point in the world, for the pose that the bones have just taken.</summary>
    public void LookAt(Vector3 target, LookWeights weights)
    {
        lookTarget = target;
        look = weights;
    }

    private void Reach()
    {
        TurnBack(ref turnedHead);
        TurnBack(ref turnedSpine);
        look = default;
        Reaching.Raise();
        if (look.Weight <= 0 || Bone(BoneRole.Head) is not { } head)
            return;
        if (Bone(BoneRole.Spine) is { } spine)
            TurnTowards(spine, head.Position, look.Weight * look.Body, out turnedSpine);
        TurnTowards(head, head.Position, look.Weight * look.Head, out turnedHead);
    }

    private void TurnTowards(SceneObject bone, Vector3 from, float share, out (SceneObject?, Quaternion, Quaternion) turned)
    {
        turned = default;
        var way = lookTarget - from;
        if (share <= 0 || way.LengthSquared() < 1e-4f)
            return;
        // Nobody looks behind himself: what lies there is followed as far as the neck goes.
        var turn = Rotations.RotateTowards(Quaternion.Identity, Rotations.FromTo(Object.Forward, way), 180 * (1 - look.Clamp));
        var before = bone.LocalRotation;
        bone.Rotation = Quaternion.Normalize(Quaternion.Slerp(Quaternion.Identity, turn, share) * bone.Rotation);
        turned = (bone, before, bone.LocalRotation);
    }

    /// <summary>For bones that no state moves: their turn of the last frame would add up with the next one.</summary>
    private static void TurnBack(ref (SceneObject? Bone, Quaternion Before, Quaternion After) turned)
    {
        if (turned.Bone.IsAlive() && turned.Bone.LocalRotation == turned.After)
            turned.Bone.LocalRotation = turned.Before;
        turned = default;
    }
}
