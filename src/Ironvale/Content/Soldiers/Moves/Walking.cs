using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>
/// Standing, cheering, walking and running. While a foot is on the ground it moves back at a steady speed, so that it hardly
/// slides when the soldier moves forwards.
/// </summary>
internal static class Walking
{
    private static readonly float LegLength =
        SoldierBones.Places[SoldierBones.LeftShin].Length() + SoldierBones.Places[SoldierBones.LeftFoot].Length();

    public static Clip Stand(string name, Habit? habit) => new Move(name, 3.2f, loops: true)
        .At(0, static (ref Posture p) => p.HipsTurn = new(0, 6, 0))
        .At(1.5f, static (ref Posture p) =>
        {
            // The hips sink a little, while a deep breath lifts the chest and the arms.
            p.Hips.Y -= 0.012f;
            p.Hips.X += 0.012f;
            p.SpineTurn = new(-2.5f, -2, 0);
            p.HeadTurn = new(2, -5, 0);
            p.LeftHand += new Vector3(-0.015f, 0.02f, 0.02f);
            p.RightHand += new Vector3(0.015f, 0.02f, 0.02f);
        })
        .Always(habit)
        .Build();

    /// <summary>The soldier jumps on the spot with raised fists.</summary>
    public static Clip Cheer() => new Move("cheer", 0.7f, loops: true)
        .At(0, static (ref Posture p) =>
        {
            p.Hips.Y = 0.68f;
            p.SpineTurn = new(10, 0, 0);
            p.LeftHand = new(-0.36f, 0.12f, 0.2f);
            p.RightHand = new(0.36f, 0.12f, 0.2f);
            p.LeftElbow = new(-1, -0.6f, 0);
            p.RightElbow = new(1, -0.6f, 0);
        })
        .At(0.28f, static (ref Posture p) =>
        {
            p.Hips.Y = 0.96f;
            p.SpineTurn = new(-8, 0, 0);
            p.HeadTurn = new(-14, 0, 0);
            p.LeftHand = new(-0.36f, 0.5f, 0.06f);
            p.RightHand = new(0.36f, 0.5f, 0.06f);
            p.LeftFoot.Y = 0.28f;
            p.RightFoot.Y = 0.28f;
            p.LeftFootTurn = new(35, 0, 0);
            p.RightFootTurn = new(35, 0, 0);
        })
        .At(0.56f, static (ref Posture p) =>
        {
            p.Hips.Y = 0.74f;
            p.LeftFoot.Y = 0.1f;
            p.RightFoot.Y = 0.1f;
            p.LeftFootTurn = default;
            p.RightFootTurn = default;
        })
        .Build();

    /// <param name="name">The name of the clip.</param>
    /// <param name="habit">What the soldier does besides walking, if anything.</param>
    /// <param name="seconds">The time of two steps, in seconds.</param>
    /// <param name="way">The distance of two steps, in metres.</param>
    /// <param name="lift">The height to which the feet rise, in metres.</param>
    /// <param name="bounce">How far the hips move up and down, in metres.</param>
    /// <param name="lean">The forward lean of the body, in degrees.</param>
    /// <param name="swing">How far the hands swing, in metres.</param>
    /// <param name="bend">How far the bent elbows lift the hands, in metres.</param>
    public static Clip Stride(
        string name, Habit? habit, float seconds, float way, float lift, float bounce, float lean, float swing =
            0, float bend = 0)
    {
        // The share of two steps for which each foot is on the ground. Between their steps, runners have both feet in the air.
        var isRunning = way / seconds > 3;
        var contact = isRunning ? 0.3f : 0.56f;
        var reach = way * contact / 2;
        // The height of the hips at which a leg still reaches the ground when its foot is farthest ahead or behind.
        var height = 0.12f + MathF.Sqrt(LegLength * LegLength - reach * reach) + 0.04f;
        // The hips are highest above the standing leg when walking, and between two steps when running.
        var highest = isRunning ? contact / 2 + 0.25f : contact / 2;
        var move = new Move(name, seconds, loops: true).Always(habit);
        const int keys = 12;
        for (var i = 0; i < keys; i++)
        {
            var phase = (float)i / keys;
            move.At(phase * seconds, (ref Posture p) =>
            {
                p = new Posture();
                var (left, leftTurn) = Foot(phase);
                var (right, rightTurn) = Foot(phase + 0.5f);
                p.LeftFoot = left with { X = -0.1f };
                p.RightFoot = right with { X = 0.1f };
                p.LeftFootTurn = new(leftTurn, 0, 0);
                p.RightFootTurn = new(rightTurn, 0, 0);
                var sine = MathF.Sin(phase * MathF.Tau);
                var cosine = MathF.Cos(phase * MathF.Tau);
                p.Hips.Y = height + bounce * MathF.Cos((phase - highest) * 2 * MathF.Tau);
                p.Hips.X = -0.02f * sine;
                p.HipsTurn = new(lean * 0.4f, 7 * cosine, 2.5f * sine);
                p.SpineTurn = new(lean * 0.6f, -13 * cosine, -3 * sine);
                p.HeadTurn = new(-lean * 0.7f, 6 * cosine, 0);
                var ahead = 0.06f + bend * 0.5f;
                p.LeftHand = new(-0.33f + bend * 0.3f, -0.48f + bend + 0.05f * MathF.Max(0, -cosine), ahead - swing * cosine);
                p.RightHand = new(0.33f - bend * 0.3f, -0.48f + bend + 0.05f * MathF.Max(0, cosine), ahead + swing * cosine);
            });
        }
        return move.Build();

        // A foot comes down in front, moves back with the ground, and swings forwards again.
        (Vector3 Ankle, float Turn) Foot(float phase)
        {
            phase -= MathF.Floor(phase);
            if (phase < contact)
            {
                var back = phase / contact;
                var heel = MathF.Pow(back, 4);
                return (new(0, 0.1f + 0.05f * heel, reach * (1 - 2 * back)), 30 * heel - 12 * MathF.Pow(1 - back, 4));
            }
            var ahead = (phase - contact) / (1 - contact);
            var eased = ahead * ahead * (3 - 2 * ahead);
            var up = MathF.Sin(ahead * MathF.PI);
            return (new(0, 0.1f + lift * up + 0.05f * (1 - ahead), reach * (2 * eased - 1)), 30 + 18 * up - 42 * ahead);
        }
    }
}
