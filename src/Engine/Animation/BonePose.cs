/*
 * Holds a bone's local transform as a value, so that poses can be copied and blended in arrays
 * before the result is written to the scene's bones.
 */
namespace Ironvale.Engine.Animation;

[Flags]
internal enum BoneChannels { None = 0, Position = 1, Rotation = 2, Scale = 4 }

/// <summary>A bone's position, rotation and scale in its parent's space.</summary>
internal struct BonePose
{
    public Vector3 Position;
    public Quaternion Rotation;
    public Vector3 Scale;

    public static BonePose Of(SceneObject bone) =>
        new() { Position = bone.LocalPosition, Rotation = bone.LocalRotation, Scale = bone.LocalScale };

    /// <summary>
    /// A t of 0 gives a, 1 gives b. Quaternion.Lerp takes the shorter way round and normalizes its
    /// result.
    /// </summary>
    public static BonePose Blend(in BonePose a, in BonePose b, float t) => new()
    {
        Position = Vector3.Lerp(a.Position, b.Position, t),
        Rotation = Quaternion.Lerp(a.Rotation, b.Rotation, t),
        Scale = Vector3.Lerp(a.Scale, b.Scale, t),
    };

    /// <summary>
    /// A channel whose bit is missing keeps the bone's present value.
    /// </summary>
    public readonly void ApplyTo(SceneObject bone, BoneChannels channels)
    {
        if ((channels & BoneChannels.Position) != 0)
            bone.LocalPosition = Position;
        if ((channels & BoneChannels.Rotation) != 0)
            bone.LocalRotation = Rotation;
        if ((channels & BoneChannels.Scale) != 0)
            bone.LocalScale = Scale;
    }
}
