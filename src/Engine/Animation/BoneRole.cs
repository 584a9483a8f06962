namespace Ironvale.Engine.Animation;

/// <summary>The bones of human figures by their role, whatever their names in the model.</summary>
public enum BoneRole
{
    Hips,
    Spine,
    Head,
    LeftUpperArm,
    LeftLowerArm,
    LeftHand,
    RightUpperArm,
    RightLowerArm,
    RightHand,
    LeftUpperLeg,
    LeftLowerLeg,
    LeftFoot,
    RightUpperLeg,
    RightLowerLeg,
    RightFoot,
    LeftToes,
    RightToes,
}
