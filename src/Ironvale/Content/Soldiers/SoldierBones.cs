using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers;

/// <summary>
/// The skeleton that all soldiers share. At rest the soldier stands with hanging arms. No bone but the grip is turned: x points
/// right, y up and z forwards.
/// </summary>
public static class SoldierBones
{
    public const string Hips = "Hips";
    public const string Spine = "Hips/Spine";
    public const string Head = "Hips/Spine/Head";
    public const string LeftArm = "Hips/Spine/LeftArm";
    public const string LeftForearm = "Hips/Spine/LeftArm/Forearm";
    public const string LeftHand = "Hips/Spine/LeftArm/Forearm/Hand";
    public const string RightArm = "Hips/Spine/RightArm";
    public const string RightForearm = "Hips/Spine/RightArm/Forearm";
    public const string RightHand = "Hips/Spine/RightArm/Forearm/Hand";
    public const string LeftLeg = "Hips/LeftLeg";
    public const string LeftShin = "Hips/LeftLeg/Shin";
    public const string LeftFoot = "Hips/LeftLeg/Shin/Foot";
    public const string RightLeg = "Hips/RightLeg";
    public const string RightShin = "Hips/RightLeg/Shin";
    public const string RightFoot = "Hips/RightLeg/Shin/Foot";

    /// <summary>
    /// The place of a weapon in the right hand. A weapon that is put here without a rotation of its own points where the hand
    /// does.
    /// </summary>
    public const string Grip = "Hips/Spine/RightArm/Forearm/Hand/Grip";

    /// <summary>The place of each bone in its parent's space. Parents come before their children.</summary>
    public static readonly IReadOnlyDictionary<string, Vector3> Places = new Dictionary<string, Vector3>
    {
        [Hips] = new(0, 0.8f, 0),
        [Spine] = new(0, 0.1f, 0),
        [Head] = new(0, 0.5f, 0),
        [LeftArm] = new(-0.33f, 0.38f, 0),
        [LeftForearm] = new(0, -0.28f, 0),
        [LeftHand] = new(0, -0.26f, 0),
        [RightArm] = new(0.33f, 0.38f, 0),
        [RightForearm] = new(0, -0.28f, 0),
        [RightHand] = new(0, -0.26f, 0),
        [Grip] = new(0, -0.07f, 0.02f),
        [LeftLeg] = new(-0.15f, -0.04f, 0),
        [LeftShin] = new(0, -0.34f, 0),
        [LeftFoot] = new(0, -0.32f, 0),
        [RightLeg] = new(0.15f, -0.04f, 0),
        [RightShin] = new(0, -0.34f, 0),
        [RightFoot] = new(0, -0.32f, 0),
    };

    public static readonly Skeleton Skeleton = new(new Dictionary<BoneRole, string>
    {
        [BoneRole.Hips] = Hips,
        [BoneRole.Spine] = Spine,
        [BoneRole.Head] = Head,
        [BoneRole.LeftUpperArm] = LeftArm,
        [BoneRole.LeftLowerArm] = LeftForearm,
        [BoneRole.LeftHand] = LeftHand,
        [BoneRole.RightUpperArm] = RightArm,
        [BoneRole.RightLowerArm] = RightForearm,
        // Things that are given to the right hand are put into its grip.
        [BoneRole.RightHand] = Grip,
        [BoneRole.LeftUpperLeg] = LeftLeg,
        [BoneRole.LeftLowerLeg] = LeftShin,
        [BoneRole.LeftFoot] = LeftFoot,
        [BoneRole.RightUpperLeg] = RightLeg,
        [BoneRole.RightLowerLeg] = RightShin,
        [BoneRole.RightFoot] = RightFoot,
    });

    /// <summary>The rotation of the grip: a weapon's barrel continues the line of the forearm.</summary>
    public static readonly Quaternion GripTurn = Rotations.FromEuler(90, 0, 0);

    public static void Build(SceneObject model)
    {
        foreach (var (path, place) in Places)
        {
            var slash = path.LastIndexOf('/');
            _ = new SceneObject(path[(slash + 1)..], slash < 0 ? model : model.Find(path.AsSpan(0, slash)))
            {
                LocalPosition = place,
                LocalRotation = path == Grip ? GripTurn : Quaternion.Identity,
            };
        }
    }
}
