/*
 * Builds the clips for standing about, saluting, dancing and sitting, each from key postures at
 * times in seconds. A key starts from the posture of the key before, so it names only what
 * changes, and assigning a new Posture returns to plain standing. The clips in All loop, and the
 * loop itself brings back the first key, whereas StandUp plays once. Build gets no list of bones
 * here, because the hips and feet move as well. Sit and StandUp share the posture Sitting, so one
 * can follow the other.
 */
using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>
/// Movements that soldiers make on the spot. The animator's parameter "Animation_int" chooses one by its number.
/// </summary>
internal static class Idling
{
    /// <summary>
    /// The number stands in each entry, so the order of the list doesn't matter, but a number must
    /// stay unique and agree with the animator's parameter.
    /// </summary>
    public static readonly IReadOnlyList<(int Type, string Name, Clip Clip)> All =
    [
        (1, "Idle_CrossedArms", CrossedArms()),
        (2, "Idle_HandOnHips", HandsOnHips()),
        (3, "Idle_CheckWatch", CheckWatch()),
        (4, "Idle_SexyDance", Dance()),
        (5, "Idle_Smoking", Smoke()),
        (6, "Salute", Salute()),
        (7, "Idle_WipeMouth", WipeMouth()),
        (8, "Idle_LeaningAgaintWall", Lean()),
        (9, "Idle_SittingOnGround", Sit()),
    ];

    /// <summary>The soldier stands up from sitting on the ground.</summary>
    public static readonly Clip StandUp = new Move("stand up", 0.9f)
        .At(0, Sitting)
        .At(0.35f, static (ref Posture p) =>
        {
            // The hips rise only from 0.2 to 0.34 while the trunk tips from -14 to 24 degrees.
            // This brings the weight over the feet, which are pulled in, before the legs stretch.
            p.Hips = new(0, 0.34f, -0.12f);
            p.HipsTurn = new(24, 0, 0);
            p.SpineTurn = new(26, 0, 0);
            p.LeftHand = new(-0.25f, -0.4f, 0.3f);
            p.RightHand = new(0.25f, -0.4f, 0.3f);
            p.LeftFoot = new(-0.16f, 0.1f, 0.1f);
            p.RightFoot = new(0.16f, 0.1f, 0.06f);
            p.LeftFootTurn = default;
            p.RightFootTurn = default;
        })
        .At(0.9f, static (ref Posture p) => p = new Posture())
        .Build();

    /// <summary>
    /// The first key of both Sit and StandUp. A change here alters both, which keeps the start of
    /// standing up in line with the seated pose.
    /// </summary>
    private static void Sitting(ref Posture p)
    {
        // Hips and feet are measured from the ground: the hips are at 0.2 here and at 0.78 in
        // standing poses. The hands have a higher origin, so their negative heights are not below
        // the ground.
        p.Hips = new(0, 0.2f, -0.2f);
        p.HipsTurn = new(-14, 0, 0);
        p.SpineTurn = new(20, 0, 0);
        p.HeadTurn = new(4, 0, 0);
        p.LeftFoot = new(-0.16f, 0.1f, 0.28f);
        p.RightFoot = new(0.2f, 0.1f, 0.2f);
        // The knees' values are directions. With Y at 1 they point up, as they must when the feet
        // stand close to low hips.
        p.LeftKnee = new(-0.35f, 1, 0.3f);
        p.RightKnee = new(0.35f, 1, 0.3f);
        p.LeftHand = new(-0.18f, -0.2f, 0.36f);
        p.RightHand = new(0.18f, -0.2f, 0.34f);
        p.LeftElbow = new(-1, -0.4f, 0);
        p.RightElbow = new(1, -0.4f, 0);
    }

    private static Clip CrossedArms() => new Move("crossed arms", 3.4f, loops: true)
        .At(0, static (ref Posture p) =>
        {
            // The hands cross to the other side of the body, the left one to x = 0.13 and the
            // right one to -0.13. The left lies 0.05 higher and 0.02 further ahead, which keeps
            // the forearms apart.
            p.LeftHand = new(0.13f, -0.22f, 0.26f);
            p.RightHand = new(-0.13f, -0.27f, 0.24f);
            p.LeftElbow = new(-1, -0.9f, 0.5f);
            p.RightElbow = new(1, -0.9f, 0.5f);
            p.SpineTurn = new(-4, 0, 0);
            p.LeftFoot = new(-0.19f, 0.1f, 0);
            p.RightFoot = new(0.19f, 0.1f, 0);
            // Sets only the height and keeps the rest of the hips' position.
            p.Hips.Y = 0.78f;
        })
        .At(1.2f, static (ref Posture p) => p.HeadTurn = new(0, 24, 0))
        .At(1.7f, static (ref Posture p) => p.SpineTurn = new(-6, 3, 0))
        .At(2.6f, static (ref Posture p) => p.HeadTurn = new(0, -22, 0))
        .Build();

    /// <summary>
    /// The second key lies at half of the 2.8 seconds, so turning away and turning back take
    /// equally long.
    /// </summary>
    private static Clip HandsOnHips() => new Move("hands on hips", 2.8f, loops: true)
        .At(0, static (ref Posture p) =>
        {
            p.LeftHand = new(-0.24f, -0.44f, 0.05f);
            p.RightHand = new(0.24f, -0.44f, 0.05f);
            p.LeftElbow = new(-1, 0.2f, -0.3f);
            p.RightElbow = new(1, 0.2f, -0.3f);
            p.LeftFoot = new(-0.2f, 0.1f, 0.02f);
            p.RightFoot = new(0.2f, 0.1f, -0.02f);
            p.Hips.Y = 0.78f;
        })
        .At(1.4f, static (ref Posture p) =>
        {
            p.HipsTurn = new(0, 8, 0);
            p.SpineTurn = new(-6, 6, 0);
            p.HeadTurn = new(-4, 12, 0);
        })
        .Build();

    /// <summary>
    /// Between 1.9 seconds and the end at 3 the soldier just stands, which makes a pause before the
    /// next look at the watch.
    /// </summary>
    private static Clip CheckWatch() => new Move("check watch", 3, loops: true)
        .At(0, static (ref Posture p) => p = new Posture())
        .At(0.5f, static (ref Posture p) =>
        {
            p.LeftHand = new(0.06f, -0.14f, 0.32f);
            p.LeftElbow = new(-1, -0.6f, 0);
            p.RightHand = new(0.04f, -0.2f, 0.26f);
            p.RightElbow = new(1, -0.8f, 0);
            p.HeadTurn = new(24, -8, 0);
        })
        .At(1.4f, static (ref Posture p) => p.HeadTurn = new(28, -4, 6))
        .At(1.9f, static (ref Posture p) => p = new Posture())
        .Build();

    /// <summary>The soldier dances with raised arms and bent knees.</summary>
    private static Clip Dance()
    {
        var move = new Move("dance", 1.2f, loops: true);
        // Four beats of 0.3 seconds fill the 1.2 seconds exactly. The side alternates 1, -1, 1,
        // -1, and the arms are up for the first two beats and lower for the other two. Change the
        // length, the beats and the step together.
        for (var beat = 0; beat < 4; beat++)
        {
            // Both locals are declared inside the loop, so each beat's lambda captures its own
            // pair. The variable beat is shared by all passes and would read 4 in a lambda that
            // ran after the loop.
            var side = beat % 2 == 0 ? 1 : -1;
            var isUp = beat < 2;
            move.At(beat * 0.3f, (ref Posture p) =>
            {
                p = new Posture();
                p.Hips = new(0.1f * side, 0.72f, 0);
                p.HipsTurn = new(0, 18 * side, -12 * side);
                p.SpineTurn = new(-4, -20 * side, 16 * side);
                p.HeadTurn = new(-8, 10 * side, 8 * side);
                // Both hands shift by 0.06 against the hips: on side 1 the hips go to x = 0.1 and
                // the hands to -0.46 and 0.34.
                p.LeftHand = new(-0.4f - 0.06f * side, isUp ? 0.42f : 0.1f, side > 0 ? 0.16f : 0.02f);
                p.RightHand = new(0.4f - 0.06f * side, isUp ? 0.42f : 0.1f, side > 0 ? 0.02f : 0.16f);
                p.LeftElbow = new(-1, -0.3f, 0.3f);
                p.RightElbow = new(1, -0.3f, 0.3f);
                // The foot away from the hips' side is raised from 0.1 to 0.17 and tilted by 24
                // degrees, so the weight rests on the other leg.
                p.LeftFoot = new(-0.2f, side > 0 ? 0.17f : 0.1f, 0);
                p.RightFoot = new(0.2f, side > 0 ? 0.1f : 0.17f, 0);
                p.LeftFootTurn = new(side > 0 ? 24 : 0, -14, 0);
                p.RightFootTurn = new(side > 0 ? 0 : 24, 14, 0);
            });
            // The soldier bounces between the beats.
            move.At(beat * 0.3f + 0.15f, static (ref Posture p) => p.Hips.Y += 0.06f);
        }
        // At changes the move in place, so the loop can ignore what it returns.
        return move.Build();
    }

    /// <summary>
    /// The hand reaches the mouth at 0.8 seconds. The key at 1.4 moves only the spine, but it also
    /// repeats the hand's place; without it the hand would sink from 0.8 on. The head tilts back at
    /// 2 and is level again at 3.
    /// </summary>
    private static Clip Smoke() => new Move("smoke", 3.6f, loops: true)
        .At(0, static (ref Posture p) =>
        {
            p.LeftHand = new(0.08f, -0.3f, 0.24f);
            p.LeftElbow = new(-1, -0.8f, 0.2f);
            p.RightHand = new(0.26f, -0.2f, 0.24f);
            p.RightElbow = new(0.6f, -1, 0);
            p.HipsTurn = new(0, 10, 0);
        })
        .At(0.8f, static (ref Posture p) => p.RightHand = new(0.07f, 0.13f, 0.26f))
        .At(1.4f, static (ref Posture p) => p.SpineTurn = new(-5, 0, 0))
        .At(2, static (ref Posture p) =>
        {
            p.RightHand = new(0.28f, -0.2f, 0.22f);
            p.HeadTurn = new(-20, 10, 0);
        })
        .At(3, static (ref Posture p) =>
        {
            p.HeadTurn = default;
            p.SpineTurn = default;
        })
        .Build();

    /// <summary>
    /// The key at 1.8 seconds keeps the hand at the head. Without it, the arm would drift down all
    /// the way from 0.25 to 2.1.
    /// </summary>
    private static Clip Salute() => new Move("salute", 2.4f, loops: true)
        .At(0, static (ref Posture p) =>
        {
            p.SpineTurn = new(-5, 0, 0);
            p.LeftFoot = new(-0.09f, 0.1f, 0);
            p.RightFoot = new(0.09f, 0.1f, 0);
        })
        .At(0.25f, static (ref Posture p) =>
        {
            p.RightHand = new(0.2f, 0.26f, 0.17f);
            p.RightElbow = new(1, -0.15f, 0.2f);
            // Aim and AimUp direct the raised hand. The key at 2.1 resets both, so the lowered
            // hand doesn't keep the salute's direction.
            p.Aim = new(-0.9f, 0.4f, 0.1f);
            p.AimUp = new(0, 0, 1);
        })
        .At(1.8f, static (ref Posture p) => p.HeadTurn = new(-3, 0, 0))
        .At(2.1f, static (ref Posture p) =>
        {
            p.RightHand = new(0.34f, -0.5f, 0.04f);
            p.RightElbow = new(0.4f, -0.2f, -1);
            p.Aim = default;
            p.AimUp = Vector3.UnitY;
        })
        .Build();

    private static Clip WipeMouth() => new Move("wipe mouth", 2.6f, loops: true)
        .At(0, static (ref Posture p) => p = new Posture())
        .At(0.4f, static (ref Posture p) =>
        {
            p.RightHand = new(-0.06f, 0.11f, 0.28f);
            p.RightElbow = new(1, -0.1f, 0.3f);
            p.HeadTurn = new(4, -12, 0);
        })
        .At(0.8f, static (ref Posture p) =>
        {
            // The hand sweeps from x = -0.06 to 0.22 at almost the same height, while the head
            // turns the other way across it, from -12 to 14 degrees.
            p.RightHand = new(0.22f, 0.1f, 0.26f);
            p.HeadTurn = new(0, 14, 0);
        })
        .At(1.3f, static (ref Posture p) => p = new Posture())
        .Build();

    private static Clip Lean() => new Move("lean against wall", 4, loops: true)
        .At(0, static (ref Posture p) =>
        {
            p.Hips = new(0, 0.74f, -0.1f);
            p.HipsTurn = new(-10, 0, 0);
            p.SpineTurn = new(-4, 0, 0);
            p.HeadTurn = new(16, 0, 0);
            // The arms repeat the values of CrossedArms, so adjust both places together.
            p.LeftHand = new(0.13f, -0.22f, 0.26f);
            p.RightHand = new(-0.13f, -0.27f, 0.24f);
            p.LeftElbow = new(-1, -0.9f, 0.5f);
            p.RightElbow = new(1, -0.9f, 0.5f);
            p.LeftFoot = new(-0.12f, 0.1f, 0.14f);
            // One foot rests against the wall.
            p.RightFoot = new(0.13f, 0.36f, -0.24f);
            p.RightFootTurn = new(60, 0, 0);
        })
        .At(2, static (ref Posture p) => p.HeadTurn = new(8, 26, 0))
        .Build();

    /// <summary>
    /// Only the spine and head move, halfway through the loop, so the soldier looks around without
    /// sliding on the ground.
    /// </summary>
    private static Clip Sit() => new Move("sit", 3.6f, loops: true)
        .At(0, Sitting)
        .At(1.8f, static (ref Posture p) =>
        {
            p.SpineTurn = new(16, 0, 0);
            p.HeadTurn = new(-6, 18, 0);
        })
        .Build();
}
