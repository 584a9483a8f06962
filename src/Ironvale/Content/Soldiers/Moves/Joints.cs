using static Ironvale.Content.Soldiers.SoldierBones;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>Calculates the rotations of a soldier's bones for a posture.</summary>
internal static class Joints
{
    private static readonly float UpperArm = Places[LeftForearm].Length();
    private static readonly float Forearm = Places[LeftHand].Length();
    private static readonly float Thigh = Places[LeftShin].Length();
    private static readonly float Shin = Places[LeftFoot].Length();

    /// <param name="posture">The soldier's posture.</param>
    /// <param name="fromGround">
    /// Whether the posture gives the places of the hands in the soldier's own space instead of from the chest.
    /// </param>
    /// <param name="turns">Takes the rotations of the bones, each in its parent's space.</param>
    public static void Find(in Posture posture, bool fromGround, Dictionary<string, Quaternion> turns)
    {
        var hips = Rotations.FromEuler(posture.HipsTurn);
        turns[Hips] = hips;
        turns[Spine] = Rotations.FromEuler(posture.SpineTurn);
        turns[Head] = Rotations.FromEuler(posture.HeadTurn);
        var spine = hips * turns[Spine];
        var waist = posture.Hips + Vector3.Transform(Places[Spine], hips);

        var left = Sees(posture.LeftHand);
        var right = Sees(posture.RightHand);
        var leftForearm = Bend(turns, LeftArm, LeftForearm, left, posture.LeftElbow, UpperArm, Forearm, -1);
        turns[LeftHand] = Grasp(leftForearm, posture.LeftAim, posture.LeftAimUp);
        var rightForearm = Bend(turns, RightArm, RightForearm, right, posture.RightElbow, UpperArm, Forearm, -1);
        turns[RightHand] = Grasp(rightForearm, posture.Aim, posture.AimUp);

        Stand(turns, LeftLeg, LeftShin, LeftFoot, posture.LeftFoot, posture.LeftKnee, posture.LeftFootTurn, posture.Hips, hips);
        Stand(
            turns, RightLeg, RightShin, RightFoot, posture.RightFoot, posture.RightKnee, posture.RightFootTurn, posture.Hips,
            hips);

        // Converts the place of a hand into the space of the spine, on which the arms hang.
        Vector3 Sees(Vector3 hand) => fromGround
            ? Vector3.Transform(hand - waist, Quaternion.Inverse(spine))
            : hand + new Vector3(0, Places[LeftArm].Y, 0);
    }

    /// <summary>
    /// Returns the rotation with which a hand points the thing that it holds in a direction. A hand without a direction continues
    /// its arm.
    /// </summary>
    private static Quaternion Grasp(Quaternion forearm, Vector3 aim, Vector3 up)
    {
        // While a posture without a direction changes to one with a direction, the vector grows from zero, and the hand turns
        // with it.
        var share = MathF.Min(1, aim.Length());
        if (share < 0.01f)
            return Quaternion.Identity;
        var turn = Quaternion.Inverse(forearm) * Rotations.Look(aim, up) * Quaternion.Inverse(GripTurn);
        return Quaternion.Slerp(Quaternion.Identity, turn, share);
    }

    private static void Stand(
        Dictionary<string, Quaternion> turns, string leg, string shin, string foot, Vector3 ankle, Vector3 knee, Vector3 turn,
        Vector3 hipsAt, Quaternion hips)
    {
        var back = Quaternion.Inverse(hips);
        var below = Bend(
            turns, leg, shin, Vector3.Transform(ankle - hipsAt, back), Vector3.Transform(knee, back), Thigh, Shin, 1);
        turns[foot] = Quaternion.Inverse(hips * below) * Rotations.FromEuler(turn);
    }

    /// <summary>
    /// Bends a limb of two bones so that its end reaches a place, or comes as near as possible. Returns the rotation of the lower
    /// bone in the space of the upper bone's parent.
    /// </summary>
    /// <param name="turns">Takes the rotations of both bones.</param>
    /// <param name="upper">The bone that is attached to the body.</param>
    /// <param name="lower">The bone at its end.</param>
    /// <param name="end">The place for the end of the limb, in the space of the upper bone's parent.</param>
    /// <param name="pole">The direction in which the joint between the bones points.</param>
    /// <param name="length">The length of the upper bone.</param>
    /// <param name="lowerLength">The length of the lower bone.</param>
    /// <param name="side">1 if the lower bone bends backwards, as a knee does, and -1 for an elbow.</param>
    private static Quaternion Bend(
        Dictionary<string, Quaternion> turns, string upper, string lower, Vector3 end, Vector3 pole, float length,
        float lowerLength, float side)
    {
        var way = end - Places[upper];
        var distance = Math.Clamp(way.Length(), MathF.Abs(length - lowerLength) + 0.02f, (length + lowerLength) * 0.999f);
        way = Vector3.Normalize(way);
        var across = Vectors.ProjectOnPlane(pole, way);
        across = across.LengthSquared() < 1e-6f ? Vectors.ProjectOnPlane(new(0.01f, 0.02f, 1), way) : across;
        across = Vector3.Normalize(across);
        var along = (length * length - lowerLength * lowerLength + distance * distance) / (2 * distance);
        var joint = way * along + across * MathF.Sqrt(MathF.Max(0, length * length - along * along));
        // Both bones turn about the same hinge.
        var hinge = Vector3.Cross(across, way) * side;
        var first = Turned(joint, hinge);
        var second = Turned(way * distance - joint, hinge);
        turns[upper] = first;
        turns[lower] = Quaternion.Inverse(first) * second;
        return second;
    }

    /// <summary>Returns the rotation of a bone that hangs along a direction and bends about a hinge across it.</summary>
    private static Quaternion Turned(Vector3 down, Vector3 hinge) => Rotations.Look(Vector3.Cross(down, hinge), -down);
}
