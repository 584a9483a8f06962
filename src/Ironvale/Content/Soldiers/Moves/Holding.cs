using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>The postures in which soldiers hold and fire their weapons.</summary>
internal static class Holding
{
    /// <summary>
    /// The angle in degrees by which a soldier with a long gun turns the right shoulder back. The animations' layer "Body" turns
    /// the body by this angle, and the arms point the gun straight ahead again.
    /// </summary>
    public const float Sideways = 27;

    private static readonly string[] Arms =
    [
        SoldierBones.LeftArm, SoldierBones.LeftForearm, SoldierBones.LeftHand,
        SoldierBones.RightArm, SoldierBones.RightForearm, SoldierBones.RightHand,
    ];

    /// <summary>The postures for all weapons. Each has its value of the animator's "WeaponType_int".</summary>
    public static readonly IReadOnlyList<Hold> All =
    [
        Long(2, "AssultRifle01", new(0.15f, -0.19f, 0.2f), 0.27f, kick: 0.045f, seconds: 0.22f),
        Long(3, "AssultRifle02", new(0.15f, -0.17f, 0.21f), 0.25f, kick: 0.035f, seconds: 0.18f),
        Long(4, "Shotgun", new(0.19f, -0.3f, 0.17f), 0.27f, kick: 0.09f, seconds: 0.6f),
        Long(5, "SniperRifle", new(0.15f, -0.11f, 0.22f), 0.27f, kick: 0.07f, seconds: 0.7f),
        Long(6, "Rifle", new(0.15f, -0.17f, 0.2f), 0.27f, kick: 0.06f, seconds: 0.45f),
        Long(9, "MiniGun", new(0.24f, -0.38f, 0.08f), 0.3f, kick: 0.03f, seconds: 0.12f),
        Long(14, "Dot30", new(0.22f, -0.33f, 0.1f), 0.3f, kick: 0.035f, seconds: 0.14f),
        new(1, "Pistol", 0.3f, static (ref Posture p, float kick) =>
        {
            p.RightHand = new(0.1f, -0.06f + kick * 0.05f, 0.42f - kick * 0.06f);
            p.Aim = Vector3.Normalize(new(0, kick * 0.35f, 1));
            p.LeftHand = new(0.02f, -0.13f + kick * 0.05f, 0.38f - kick * 0.06f);
            p.RightElbow = new(1, -0.8f, 0);
            p.LeftElbow = new(-1, -0.8f, 0);
        }),
        // Both hands hold the handles of a mounted gun.
        new(7, "SubMachineGun", 0.12f, static (ref Posture p, float kick) =>
        {
            p.RightHand = new(0.14f, -0.2f, 0.4f - kick * 0.03f);
            p.LeftHand = new(-0.14f, -0.2f, 0.4f - kick * 0.03f);
            p.Aim = Vector3.UnitZ;
            p.RightElbow = new(1, -0.5f, 0);
            p.LeftElbow = new(-1, -0.5f, 0);
        }),
        // The launcher lies on the shoulder.
        new(8, "RPG", 0.5f, static (ref Posture p, float kick) =>
        {
            p.Aim = Ahead(kick * 0.2f);
            p.RightHand = new Vector3(0.25f, -0.02f, 0.2f) - p.Aim * kick * 0.09f;
            p.LeftHand = p.RightHand + p.Aim * 0.24f - new Vector3(0.04f, 0.04f, 0);
            p.RightElbow = new(1, -0.9f, 0);
            p.LeftElbow = new(-0.6f, -1, 0);
        }),
        Thrown(10, "Grenades"),
        Thrown(13, "GreeSmokeGrenade"),
    ];

    /// <summary>The soldier takes a rocket from behind and pushes it into the tube.</summary>
    public static readonly Clip LoadRocket = new Move("load a rocket", 1)
        .At(0, static (ref Posture p) => All.First(static hold => hold.Type == 8).Pose(ref p, 0))
        .At(0.28f, static (ref Posture p) =>
        {
            p.LeftHand = new(-0.22f, 0.14f, -0.1f);
            p.LeftElbow = new(-1, 0.6f, 0.4f);
        })
        .At(0.62f, static (ref Posture p) =>
        {
            p.LeftHand = new(-0.02f, 0.16f, 0.46f);
            p.LeftElbow = new(-1, 0, 0.2f);
        })
        .At(0.78f, static (ref Posture p) => p.LeftHand = new(0.06f, 0.04f, 0.34f))
        .Again(1)
        .Build(Arms);

    /// <summary>The soldier draws the arm back, aims with the other one, and throws with the whole body.</summary>
    public static readonly Clip Throw = new Move("throw", 1.1f)
        .At(0, static (ref Posture p) => p.RightHand = new(0.26f, -0.24f, 0.22f))
        .At(0.4f, static (ref Posture p) =>
        {
            p.Hips = new(0.02f, 0.75f, -0.1f);
            p.HipsTurn = new(-6, 34, 0);
            p.SpineTurn = new(-12, 26, 0);
            p.HeadTurn = new(8, -52, 0);
            p.RightHand = new(0.42f, 0.22f, -0.24f);
            p.RightElbow = new(1, 0.1f, -0.5f);
            p.LeftHand = new(-0.42f, 0.1f, 0.3f);
            p.LeftFoot = new(-0.14f, 0.16f, 0.2f);
            p.RightFoot = new(0.15f, 0.1f, -0.24f);
        })
        .At(0.56f, static (ref Posture p) =>
        {
            p.Hips = new(-0.02f, 0.76f, 0.1f);
            p.HipsTurn = new(6, -14, 0);
            p.SpineTurn = new(16, -20, 0);
            p.HeadTurn = new(-14, 26, 0);
            p.RightHand = new(0.2f, 0.28f, 0.38f);
            p.LeftHand = new(-0.4f, -0.3f, -0.12f);
            p.LeftFoot = new(-0.14f, 0.1f, 0.3f);
            p.RightFoot = new(0.13f, 0.16f, -0.26f);
            p.RightFootTurn = new(30, 0, 0);
        })
        .Call(0.55f, "OnFireInAnimation")
        .At(0.78f, static (ref Posture p) =>
        {
            p.SpineTurn = new(24, -28, 0);
            p.RightHand = new(-0.1f, -0.38f, 0.32f);
        })
        .At(1.1f, static (ref Posture p) => p = new Posture())
        .Build();

    private static Hold Long(int type, string name, Vector3 hand, float leftAhead, float kick, float seconds) =>
        new(type, name, seconds, (ref Posture p, float push) =>
        {
            var aim = Ahead(push * kick * 6);
            p.Hold(hand - aim * push * kick, aim, leftAhead, 0.03f);
        });

    /// <summary>A grenade is held ready beside the chest. The throw itself is <see cref="Throw"/>.</summary>
    private static Hold Thrown(int type, string name) => new(type, name, 0, static (ref Posture p, float _) =>
    {
        p.RightHand = new(0.26f, -0.24f, 0.22f);
        p.RightElbow = new(1, -0.8f, -0.4f);
    });

    private static Vector3 Ahead(float up) =>
        Vector3.Transform(Vector3.Normalize(new(0, up, 1)), Rotations.FromEuler(0, -Sideways, 0));

    public delegate void Shape(ref Posture posture, float kick);

    /// <param name="Type">The value of the animator's "WeaponType_int".</param>
    /// <param name="Name">The name of the animator's state.</param>
    /// <param name="Seconds">The length of a shot's animation in seconds, or 0 for thrown weapons.</param>
    /// <param name="Pose">The posture: a kick of 0 is at rest, one of 1 the strongest recoil.</param>
    public sealed record Hold(int Type, string Name, float Seconds, Shape Pose)
    {
        public Clip Still { get; } = new Move(Name, 1).At(0, (ref Posture p) => Pose(ref p, 0)).Build(Arms);

        public Clip Shot { get; } = new Move($"{Name} fires", MathF.Max(Seconds, 0.1f), loops: true)
            .At(0, (ref Posture p) => Pose(ref p, 0.6f))
            .At(MathF.Min(0.03f, Seconds * 0.2f), (ref Posture p) => Pose(ref p, 1))
            .At(MathF.Max(Seconds, 0.1f) * 0.85f, (ref Posture p) => Pose(ref p, 0))
            .Build(Arms);
    }
}
