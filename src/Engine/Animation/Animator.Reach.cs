namespace Ironvale.Engine.Animation;

/// <summary>Finds bones by their role, and turns head and spine towards what the figure looks at.</summary>
public sealed partial class Animator
{
    private Vector3 lookTarget;
    private LookWeights look;
    private (SceneObject? Bone, Quaternion Before, Quaternion After) turnedSpine;
    private (SceneObject? Bone, Quaternion Before, Quaternion After) turnedHead;

    /// <summary>
    /// Tells which bone has which role. Without it <see cref="Bone"/> returns null and <see cref="LookAt"/> does nothing.
    /// </summary>
    public Skeleton? Skeleton { get; set; }

    /// <summary>
    /// Raised after <see cref="Posed"/> whenever the bones have taken a new pose. Call <see cref="LookAt"/> in its
    /// listeners.
    /// </summary>
    public Signal Reaching { get; } = new();

    /// <summary>The bone with a role, or null when the figure has none.</summary>
    public SceneObject? Bone(BoneRole role) => Skeleton?.PathOf(role) is { } path ? Object.Find(path) : null;

    /// <summary>
    /// Turns spine and head towards a point in the world, for the current pose. It has an effect only when a listener of
    /// <see cref="Reaching"/> calls it.
    /// </summary>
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
        // The turn is limited as the look's Clamp says, so that the head doesn't turn backwards.
        var turn = Rotations.RotateTowards(Quaternion.Identity, Rotations.FromTo(Object.Forward, way), 180 * (1 - look.Clamp));
        var before = bone.LocalRotation;
        bone.Rotation = Quaternion.Normalize(Quaternion.Slerp(Quaternion.Identity, turn, share) * bone.Rotation);
        turned = (bone, before, bone.LocalRotation);
    }

    /// <summary>Undoes the last frame's turn of a bone that no animation has moved since, or the turns would add up.</summary>
    private static void TurnBack(ref (SceneObject? Bone, Quaternion Before, Quaternion After) turned)
    {
        if (turned.Bone.IsAlive() && turned.Bone.LocalRotation == turned.After)
            turned.Bone.LocalRotation = turned.Before;
        turned = default;
    }
}
