using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>
/// Changes every posture of a soldier who does something else while standing, walking and running, such as holding up a flag. The
/// share says how much of the movement has passed, from 0 to 1.
/// </summary>
internal delegate void Habit(ref Posture posture, float share);

/// <summary>The way in which a kind of soldier stands, walks and runs.</summary>
internal sealed record Gait(string Name, Clip Stand, Clip Walk, Clip Run)
{
    /// <summary>Whether the left hand carries something, so that the right one has to hold the weapon alone.</summary>
    public bool HasBusyHand { get; init; }

    public static readonly Gait Soldier = Of("soldier");

    /// <summary>Carries a shield that covers the body from chin to shin.</summary>
    public static readonly Gait ShieldBearer = Of("shield bearer", static (ref Posture p, float _) =>
    {
        p.LeftHand = new Vector3(-0.1f, -0.24f, 0.33f);
        p.LeftElbow = new Vector3(-1, -0.6f, 0);
        p.LeftAim = -Vector3.UnitY;
        p.LeftAimUp = Vector3.UnitZ;
    });

    /// <summary>Carries something in the left hand, with the arm hanging down.</summary>
    public static readonly Gait Carrier = Of("carrier", static (ref Posture p, float share) =>
    {
        p.LeftHand = new Vector3(-0.42f, -0.48f, 0.03f + 0.05f * MathF.Sin(share * MathF.Tau));
        p.LeftAim = -Vector3.UnitY;
        p.LeftAimUp = Vector3.UnitZ;
        p.SpineTurn.Z -= 6;
    });

    /// <summary>Holds up a flag and waves it.</summary>
    public static readonly Gait FlagBearer = Of("flag bearer", static (ref Posture p, float share) =>
    {
        var wave = MathF.Sin(share * MathF.Tau);
        p.LeftHand = new Vector3(-0.42f + 0.06f * wave, 0.34f, 0.1f);
        p.LeftElbow = new Vector3(-1, -0.4f, 0.2f);
        p.LeftAim = Vector3.Normalize(new Vector3(0.4f * wave - 0.1f, 1, 0.1f));
        p.LeftAimUp = Vector3.UnitZ;
    });

    /// <summary>Jumps with raised fists instead of standing still.</summary>
    public static readonly Gait Reveller = Soldier with { Name = "reveller", Stand = Walking.Cheer() };

    /// <summary>Holds both arms ahead and the head to one side, and turns the right foot outwards.</summary>
    public static readonly Gait Zombie = new(
        "zombie",
        Walking.Stand("zombie stands", AsZombie),
        Walking.Stride("zombie walks", AsZombie, seconds: 0.62f, way: 1.24f, lift: 0.05f, bounce: 0.02f, lean: 6),
        Walking.Stride("zombie runs", AsZombie, seconds: 0.42f, way: 2.31f, lift: 0.18f, bounce: 0.04f, lean: 16));

    private static Gait Of(string name, Habit? habit = null) => new(
        name,
        Walking.Stand($"{name} stands", habit),
        Walking.Stride(
            $"{name} walks", habit, seconds: 0.52f, way: 1.04f, lift: 0.11f, bounce: 0.022f, lean: 3, swing: 0.2f, bend: 0.05f),
        Walking.Stride(
            $"{name} runs", habit, seconds: 0.4f, way: 2.2f, lift: 0.24f, bounce: 0.045f, lean: 13, swing: 0.26f, bend: 0.24f))
    {
        HasBusyHand = habit is not null,
    };

    private static void AsZombie(ref Posture p, float share)
    {
        var sway = MathF.Sin(share * MathF.Tau);
        p.LeftHand = new Vector3(-0.17f, 0.02f + 0.04f * sway, 0.5f);
        p.RightHand = new Vector3(0.2f, -0.1f - 0.04f * sway, 0.46f);
        p.LeftElbow = new Vector3(-0.4f, -1, 0);
        p.RightElbow = new Vector3(0.4f, -1, 0);
        p.SpineTurn += new Vector3(9, 0, 5 * sway);
        p.HeadTurn += new Vector3(-6, 8 * sway, 16);
        p.RightFootTurn.Y += 28;
    }
}
