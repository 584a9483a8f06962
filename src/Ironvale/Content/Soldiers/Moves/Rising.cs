/*
 * Builds three fixed clips during type initialisation and shares them through static fields. Each
 * posture starts as a copy of the one before, so a lambda sets just what changes, and a value such
 * as a foot's turn lasts until a later posture replaces it. Both stand-up clips measure the hands
 * from the ground and finish in the same posture, the one that Stand writes.
 */
using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>The movements with which soldiers stand up after a fall, and the kneeling posture.</summary>
internal static class Rising
{
    /// <summary>
    /// Must stay above Kneel: static fields are initialised in textual order, so Kneel would
    /// otherwise pass null to Build. The hips belong here because Build stores their height only if
    /// their bone is listed.
    /// </summary>
    private static readonly string[] BelowTheWaist =
    [
        SoldierBones.Hips, SoldierBones.LeftLeg, SoldierBones.LeftShin, SoldierBones.LeftFoot,
        SoldierBones.RightLeg, SoldierBones.RightShin, SoldierBones.RightFoot,
    ];

    /// <summary>The soldier sits up, pulls the feet in, stands up and shakes the head.</summary>
    public static readonly Clip FromBack = new Move("stand up from back", 1.7f).HandsOnGround()
        .At(0, static (ref Posture p) =>
        {
            p.Hips = new(0, 0.15f, 0);
            p.HipsTurn = new(-88, 0, 0);
            p.LeftHand = new(-0.6f, 0.08f, -0.35f);
            p.RightHand = new(0.6f, 0.08f, -0.35f);
            p.LeftFoot = new(-0.18f, 0.12f, 0.64f);
            p.RightFoot = new(0.18f, 0.12f, 0.64f);
            // Foot turns are measured in the soldier's own space, so the -88 degrees of the hips
            // don't add to them.
            p.LeftFootTurn = new(-80, -14, 0);
            p.RightFootTurn = new(-80, 14, 0);
            p.LeftKnee = new(-0.2f, 1, 0.2f);
            p.RightKnee = new(0.2f, 1, 0.2f);
        })
        .At(0.5f, static (ref Posture p) =>
        {
            p.Hips = new(0, 0.18f, 0);
            p.HipsTurn = new(-24, 0, 0);
            // The spine turns on top of the hips: -24 + 26 leaves the chest about 2 degrees
            // forward, almost upright.
            p.SpineTurn = new(26, 0, 0);
            p.HeadTurn = new(10, 0, 0);
            p.LeftHand = new(-0.4f, 0.12f, -0.2f);
            p.RightHand = new(0.4f, 0.12f, -0.2f);
            p.LeftFoot = new(-0.17f, 0.1f, 0.34f);
            p.RightFoot = new(0.17f, 0.1f, 0.4f);
            p.LeftFootTurn = default;
            p.RightFootTurn = default;
        })
        .At(0.95f, static (ref Posture p) =>
        {
            // The hips come forward to 0.12, between the feet at 0.1 and 0.16, before the body
            // rises.
            p.Hips = new(0, 0.42f, 0.12f);
            p.HipsTurn = new(34, 0, 0);
            p.SpineTurn = new(24, 0, 0);
            p.HeadTurn = new(-20, 0, 0);
            p.LeftHand = new(-0.3f, 0.3f, 0.5f);
            p.RightHand = new(0.3f, 0.3f, 0.5f);
            p.LeftFoot = new(-0.17f, 0.1f, 0.1f);
            p.RightFoot = new(0.17f, 0.1f, 0.16f);
            p.LeftKnee = new(-0.3f, 0.2f, 1);
            p.RightKnee = new(0.3f, 0.2f, 1);
        })
        .At(1.35f, static (ref Posture p) =>
        {
            // Comes first because it replaces the whole posture, and would wipe out a head turn
            // set before it.
            Stand(ref p);
            p.HeadTurn = new(6, 22, 0);
        })
        .At(1.5f, static (ref Posture p) => p.HeadTurn = new(4, -18, 0))
        .At(1.7f, static (ref Posture p) => p.HeadTurn = default)
        .Build();

    /// <summary>The soldier pushes the body up, then sets one foot after the other.</summary>
    public static readonly Clip FromBelly = new Move("stand up from belly", 1.6f).HandsOnGround()
        .At(0, static (ref Posture p) =>
        {
            p.Hips = new(0, 0.14f, 0);
            p.HipsTurn = new(88, 0, 0);
            p.HeadTurn = new(-16, 0, 0);
            p.LeftHand = new(-0.42f, 0.06f, 0.5f);
            p.RightHand = new(0.42f, 0.06f, 0.5f);
            // Elbow directions stay in the space of the chest even with HandsOnGround, while knee
            // directions are in the soldier's space.
            p.LeftElbow = new(-1, 0.6f, -0.2f);
            p.RightElbow = new(1, 0.6f, -0.2f);
            p.LeftFoot = new(-0.16f, 0.1f, -0.64f);
            p.RightFoot = new(0.16f, 0.1f, -0.64f);
            p.LeftFootTurn = new(80, 0, 0);
            p.RightFootTurn = new(80, 0, 0);
            p.LeftKnee = new(-0.1f, -1, 0.2f);
            p.RightKnee = new(0.1f, -1, 0.2f);
        })
        .At(0.4f, static (ref Posture p) =>
        {
            // Hands and feet keep their copied places, so the body rises over them.
            p.Hips = new(0, 0.36f, -0.05f);
            p.HipsTurn = new(66, 0, 0);
            p.SpineTurn = new(-8, 0, 0);
            p.HeadTurn = new(-34, 0, 0);
        })
        .At(0.85f, static (ref Posture p) =>
        {
            p.Hips = new(0, 0.48f, 0.02f);
            p.HipsTurn = new(46, 0, 0);
            p.LeftHand = new(-0.3f, 0.2f, 0.46f);
            p.RightHand = new(0.26f, 0.44f, 0.4f);
            p.LeftFoot = new(-0.14f, 0.1f, -0.36f);
            p.LeftFootTurn = new(50, 0, 0);
            p.RightFoot = new(0.16f, 0.1f, 0.2f);
            p.RightFootTurn = default;
            p.RightKnee = new(0.2f, 0.2f, 1);
            p.LeftKnee = new(-0.1f, -0.6f, 0.6f);
        })
        .At(1.3f, static (ref Posture p) =>
        {
            Stand(ref p);
            p.SpineTurn = new(6, 0, 0);
        })
        .At(1.6f, static (ref Posture p) => p.SpineTurn = default)
        .Build();

    /// <summary>The soldier kneels on one knee.</summary>
    public static readonly Clip Kneel = new Move("kneel", 1)
        .At(0, static (ref Posture p) =>
        {
            p.Hips = new(0, 0.47f, -0.06f);
            p.LeftFoot = new(-0.15f, 0.1f, 0.24f);
            p.RightFoot = new(0.15f, 0.13f, -0.36f);
            p.RightFootTurn = new(60, 0, 0);
            // Points down and ahead to bring this knee towards the ground; the left one keeps its
            // default direction.
            p.RightKnee = new(0.1f, -0.6f, 1);
        })
        .Build(BelowTheWaist);

    // A normal standing posture. The hands' places are measured from the ground, as HandsOnGround demands.
    private static void Stand(ref Posture p)
    {
        p = new Posture();
        // The default height of -0.5 counts from the shoulders, and would put the hands below the
        // ground here.
        p.LeftHand = new(-0.34f, 0.78f, 0.04f);
        p.RightHand = new(0.34f, 0.78f, 0.04f);
    }
}
