/*
 * Draws the weapons of soldiers from simple shapes, in code. A weapon's function adds its shapes
 * to a mesh builder, and Make enlarges the result and its muzzle by the same factor, so that shots
 * still leave from the end of the barrel. The static fields are initialised from top to bottom,
 * which matters for the list of all weapons. CarriedWeapons takes meshes, kinds and muzzles from
 * here.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Weapons;

/// <summary>
/// The seven weapons that soldiers carry. They are larger than real ones, so that players recognise them from above.
/// </summary>
public static class HandWeapons
{
    /// <summary>
    /// Shapes and muzzles below are written in sizes before this factor. Whoever reads a finished
    /// HandWeapon gets them enlarged: the AK47's muzzle at 0.78 becomes 0.936.
    /// </summary>
    private const float Size = 1.2f;
    private const int Steel = 0x6C727A;
    private const int Dark = 0x2C2F35;
    private const int Wood = 0xA8642E;
    private const int Olive = 0x7A8A4A;

    /// <summary>The soldier raises the pistol only to shoot.</summary>
    public static readonly HandWeapon Pistol = Make(Weapon.Pistol, 0, new(0, 0.06f, 0.3f), static b => b
        .Plain(Dark)
        .Box(new(0, -0.01f, -0.01f), new(0.055f, 0.16f, 0.085f), 0.015f)
        .Plain(Steel).Box(new(0, 0.065f, 0.1f), new(0.065f, 0.08f, 0.36f), 0.015f));

    /// <summary>A rifle with a curved magazine and wooden parts.</summary>
    public static readonly HandWeapon Ak47 = Make(Weapon.AK47, 2, new(0, 0.05f, 0.78f), static b => b
        .Plain(Wood)
        .Extrude(default, 0.06f, 0.015f, new(-0.42f, -0.11f), new(-0.42f, 0.03f), new(-0.08f, 0.07f), new(-0.08f, 0))
        .Box(new(0, -0.03f, 0), new(0.05f, 0.13f, 0.07f), 0.015f)
        .Box(new(0, 0.045f, 0.34f), new(0.075f, 0.085f, 0.24f), 0.02f)
        .Plain(Steel).Box(new(0, 0.05f, 0.07f), new(0.07f, 0.1f, 0.34f), 0.015f)
        .Cylinder(new(0, 0.055f, 0.4f), new(0, 0.055f, 0.78f), 0.02f, sides: 6)
        .Box(new(0, 0.1f, 0.68f), new(0.02f, 0.08f, 0.03f), 0.005f)
        .Plain(0xC8502C)
        .Extrude(default, 0.05f, 0.012f, new(0.1f, 0.02f), new(0.2f, 0.02f), new(0.3f, -0.2f), new(0.21f, -0.24f)));

    /// <summary>A short, dark rifle with a carrying handle.</summary>
    public static readonly HandWeapon AssaultRifle = Make(Weapon.AssultRifle02, 3, new(0, 0.05f, 0.7f), static b => b
        .Plain(Olive)
        .Extrude(default, 0.07f, 0.015f, new(-0.36f, -0.09f), new(-0.36f, 0.08f), new(-0.06f, 0.09f), new(-0.06f, 0.01f))
        .Plain(Dark).Box(new(0, -0.03f, 0), new(0.05f, 0.13f, 0.07f), 0.015f)
        .Box(new(0, 0.05f, 0.14f), new(0.075f, 0.11f, 0.42f), 0.02f)
        .Box(new(0, 0.15f, 0.1f), new(0.035f, 0.04f, 0.26f), 0.01f)
        .Box(new(0, 0.115f, 0), new(0.03f, 0.05f, 0.03f), 0)
        .Box(new(0, 0.115f, 0.2f), new(0.03f, 0.05f, 0.03f), 0)
        .Box(new(0, -0.07f, 0.17f), new(0.05f, 0.18f, 0.075f), 0.012f)
        .Plain(Steel).Cylinder(new(0, 0.05f, 0.34f), new(0, 0.05f, 0.6f), 0.022f, sides: 6)
        .Cylinder(new(0, 0.05f, 0.6f), new(0, 0.05f, 0.7f), 0.034f, sides: 6));

    /// <summary>A gun with a box of cartridges, fired from the hip.</summary>
    public static readonly HandWeapon MachineGun = Make(Weapon.MachineGun, 9, new(0, 0.06f, 0.98f), static b =>
    {
        // The body is 0.13 wide, so its left side is at x = -0.065. The box of cartridges and the
        // belt below are placed to meet it.
        b.Plain(Olive).Box(new(0, 0.06f, 0.1f), new(0.13f, 0.17f, 0.5f), 0.025f)
            .Box(new(0, 0.03f, -0.24f), new(0.08f, 0.13f, 0.2f), 0.02f);
        b.Plain(Dark).Box(new(0, -0.05f, 0), new(0.06f, 0.13f, 0.08f), 0.015f)
            .Cylinder(new(0, 0.06f, 0.34f), new(0, 0.06f, 0.78f), 0.052f, sides: 7);
        // The muzzle piece begins where the dark barrel ends, at 0.78, and ends at 0.98, the z of
        // the muzzle given above. Move them together.
        b.Plain(Steel).Cylinder(new(0, 0.06f, 0.78f), new(0, 0.06f, 0.98f), 0.034f, 0.045f, 7);
        // The box hangs on the left and reaches from x = -0.205 to -0.035, so it overlaps the body
        // and leaves no gap.
        b.Plain(0x6F8044).Box(new(-0.12f, -0.07f, 0.18f), new(0.17f, 0.2f, 0.22f), 0.025f);
        // The cartridges climb like a belt from the box into the gun: the first is at (-0.1,
        // 0.04), just above the box's top at 0.03, and the last at (-0.04, 0.13), inside the body.
        for (var i = 0; i < 4; i++)
            b.Plain(0xE8B83C).Box(new(-0.1f + i * 0.02f, 0.04f + i * 0.03f, 0.18f), new(0.05f, 0.03f, 0.13f), 0.008f);
    });

    /// <summary>The launcher's tube, without a rocket.</summary>
    public static readonly HandWeapon RocketLauncher = Make(Weapon.RPG, 8, new(0, 0.13f, 0.5f), static b =>
    {
        // The tube ends at 0.48, and the muzzle lies 0.02 in front of it.
        b.Plain(Olive).Cylinder(new(0, 0.13f, -0.5f), new(0, 0.13f, 0.48f), 0.062f, sides: 8);
        // With a radius of 0.078 against the tube's 0.062, the wooden sleeve encloses the tube and
        // stays visible.
        b.Plain(Wood).Cylinder(new(0, 0.13f, -0.26f), new(0, 0.13f, 0.08f), 0.078f, sides: 8);
        // The rear funnel narrows from 0.12 to 0.065, about the tube's radius, and overlaps the
        // tube by 0.02 so that no gap shows.
        b.Plain(Dark).Cylinder(new(0, 0.13f, -0.66f), new(0, 0.13f, -0.48f), 0.12f, 0.065f, 8)
            .Box(new(0, 0, 0), new(0.05f, 0.16f, 0.07f), 0.015f)
            .Box(new(0, 0.02f, 0.24f), new(0.05f, 0.13f, 0.06f), 0.015f);
    });

    /// <summary>
    /// The rocket in the launcher's muzzle, for a tool that draws pictures of soldiers. In the game the launcher holds a real
    /// missile until it fires.
    /// </summary>
    public static readonly Mesh Rocket = Enlarged(new MeshBuilder()
        .Plain(0xD9482E)
        .Turned(new(0, 0, -0.02f), new(0, 0, 1), 8, new(0, 0.05f), new(0.1f, 0.11f), new(0.2f, 0.11f), new(0.42f, 0.012f))
        .Plain(0xF2E6C4).Cylinder(new(0, 0, 0.08f), new(0, 0, 0.13f), 0.114f, sides: 8),
        "rocket in its tube");

    public static readonly HandWeapon Grenade = Make(Weapon.Grenade, 10, new(0, 0, 0.1f), static b => Egg(b, 0x4F6B32, 0xE4C04A));

    /// <summary>A can with a band in the colour of its smoke.</summary>
    public static readonly HandWeapon SmokeGrenade = Make(Weapon.GreeSmokeGranade, 13, new(0, 0, 0.1f), static b => b
        .Plain(0xDCE3DC)
        .Cylinder(new(0, -0.11f, 0.03f), new(0, 0.11f, 0.03f), 0.08f, sides: 8, bevel: 0.015f)
        .Plain(0x46B45A).Cylinder(new(0, -0.03f, 0.03f), new(0, 0.05f, 0.03f), 0.085f, sides: 8)
        .Plain(Dark).Cylinder(new(0, 0.11f, 0.03f), new(0, 0.16f, 0.03f), 0.03f, sides: 6));

    /// <summary>
    /// This must stay below the weapons. Further up, it would be filled before their fields are set
    /// and would hold nulls. A new weapon has to be added here by hand.
    /// </summary>
    public static readonly IReadOnlyList<HandWeapon> All =
    [
        Pistol,
        Ak47,
        AssaultRifle,
        MachineGun,
        RocketLauncher,
        Grenade,
        SmokeGrenade,
    ];

    private static void Egg(MeshBuilder b, int colour, int ring)
    {
        b.Plain(colour).Ball(new(0, 0, 0.03f), 0.1f, 0.06f, squash: 1.15f);
        // The lever's top is level with the cap's, at 0.16, and it runs down the grenade's side to
        // 0.
        b.Plain(Dark).Cylinder(new(0, 0.1f, 0.03f), new(0, 0.16f, 0.03f), 0.035f, sides: 6)
            .Box(new(0.05f, 0.08f, 0.03f), new(0.02f, 0.16f, 0.04f), 0.005f);
        // The ring sits opposite the lever. It reaches from x = -0.08 to -0.02, so its inner end
        // is sunk into the cap, whose radius is 0.035.
        b.Plain(ring).Box(new(-0.05f, 0.15f, 0.03f), new(0.06f, 0.05f, 0.015f), 0.005f);
    }

    /// <summary>
    /// Scaling needs a second builder, which takes in the finished mesh at the larger scale. It
    /// grows from the origin, which is the hand, so the grip stays where the soldier holds it. The
    /// rocket comes here directly, as it has no kind or muzzle.
    /// </summary>
    private static Mesh Enlarged(MeshBuilder thing, string name) =>
        new MeshBuilder().At(default, scale: Size).Add(thing.Build(name)).Build(name);

    private static HandWeapon Make(Weapon kind, byte stance, Vector3 muzzle, Action<MeshBuilder> build)
    {
        var mesh = new MeshBuilder();
        // The function has to change this very builder. Some of them return a builder at the end
        // of their chain, but an Action's result is dropped.
        build(mesh);
        return new HandWeapon(kind, stance, muzzle * Size, Enlarged(mesh, $"{kind} in the hand"));
    }
}
