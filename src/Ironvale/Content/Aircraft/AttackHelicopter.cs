/*
 * Builds two attack helicopters from one shape and one set of equipment. Paint makes the visible
 * model in a given colour and records in HeliRender the rotors, shadows and nodes that belong to
 * it. Arm makes the object that flies and fights: AircraftKit.Build adds the common parts and
 * receives the model, then Arm adds the coins and two guns. The variants differ in colour,
 * behaviour tree, health and rate of fire.
 */
using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Content.Models;
using Ironvale.Content.Sounds;
using Ironvale.Content.Trees;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Aircraft;

/// <summary>A slim helicopter with missiles under its stub wings and a gun under its nose.</summary>
public static class AttackHelicopter
{
    /// <summary>
    /// Static fields are initialised from top to bottom, and Arm takes the model as an argument.
    /// Each model must therefore stand above the template that uses it, or null would be passed.
    /// </summary>
    public static readonly Template Model = Paint("AttackHelicopterModel", 0xE0523C);

    public static readonly Template Template = Arm("AttackHelicopter", Model, GameTrees.AttackHelicopter, health: 160);

    public static readonly Template WhiteModel = Paint("WhiteHelicopterModel", 0xF4F6FA);

    /// <summary>The armoured helicopter that is the boss of a level. It has more health, but fires more slowly.</summary>
    public static readonly Template White = Arm("WhiteHelicopter", WhiteModel, GameTrees.WhiteWolf, health: 320, haste: 0.2f);

    private static Template Paint(string name, int colour) => new(name, model =>
    {
        var look = model.Add<HeliRender>();
        var parts = new MachineParts(model, "attack helicopter", colour);
        parts.Add("Hull", default, Hull);
        // The hub sits at y 2.15, where the mast drawn in Hull ends. The radius of 3.9 also gives
        // the rotor's shadow its size: 2 × 3.9 = 7.8.
        look.m_UpperPropellers.Add(AircraftKit.AddRotor(parts, "Rotor", new(0, 2.15f, 0.3f), 3.9f, 4));
        // At x 0.2 the hub reaches inwards to x 0.1, which keeps it clear of the fin. The two bars
        // cross at 0 and 90 degrees, so they look like four blades.
        look.m_Rotor_tail = parts.Add("Tail rotor", new(0.2f, 1.75f, -4.35f), static (b, _) =>
        {
            b.Plain(DarkSteel).Cylinder(new(-0.1f, 0, 0), new(0.1f, 0, 0), 0.07f, sides: 6);
            foreach (var turn in (float[])[0, 90])
                b.Placed(Matrix4x4.CreateRotationX(turn * Rotations.ToRadians)).Plain(0x33363B)
                    .Box(new(0.06f, 0, 0), new(0.03f, 0.12f, 1.5f), 0.008f);
            b.Home();
        });
        look.m_ShadowMain = ShadowBelow.Add(model, 2.2f, 9);
        look.m_ShadowRotor = ShadowBelow.Add(model, 7.8f, 7.8f, 0.2f);
        // The node lies just in front of the gun barrel, which ends at z 2.85.
        look.m_FireTransform = parts.Node("Muzzle", new(0, 0.05f, 2.9f));
        // The outer pair comes first in the list, then the inner pair. All four lie below the stub
        // wings, which span x 0.5 to 1.6 on each side.
        foreach (var (x, y) in ((float, float)[])[(-1.3f, 0.58f), (1.3f, 0.58f), (-0.85f, 0.55f), (0.85f, 0.55f)])
            look.m_MisselesTransform.Add(parts.Node("Missile", new(x, y, 0.35f)));
    });

    /// <summary>
    /// The haste multiplies both rates of fire. With 0.2, missiles drop from 0.5 to 0.1 per second,
    /// one in ten seconds, and the machine gun from 6 to 1.2 shots per second.
    /// </summary>
    private static Template Arm(string name, Template look, TreeAsset mind, float health, float haste = 1) =>
        new(name, helicopter =>
        {
            // Build raises the box by half its height, so it spans y 0 to 2. Its length of 5.5
            // leaves out the end of the tail.
            var flight = AircraftKit.Build(
                helicopter, HeliType.Attack, look, new Vector3(1.8f, 2, 5.5f), health, AircraftSounds.AttackRotor, mind);
            helicopter.Add(new CoinsOnDead { m_PrefabEfect = CoinShower.Template, minCoins = 24, maxCoins = 30 });
            flight.m_Missele = AircraftKit.AddGun(helicopter, Weapon.SmallMissile, 0.5f * haste, 28);
            flight.m_Dot30MachineGun = AircraftKit.AddGun(helicopter, Weapon.Dot30MachineGun, 6 * haste, 50);
        }) { LivesOnce = true };

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // Seen from the side: a long nose with two steps of glass, a hump for the engines, and a thin tail.
        b.Painted().Extrude(
            default, 1.1f, 0.12f, new(-1.3f, 0.45f), new(-1.5f, 1.35f), new(-0.9f, 1.85f), new(0.6f, 1.85f), new(1.15f, 1.5f),
            new(2, 1.15f), new(2.65f, 0.72f), new(2.5f, 0.35f), new(1.6f, 0.2f), new(-0.6f, 0.2f));
        // The two rings of corners are listed in the same order, so that the sides don't twist.
        // The wide ring at z -1.2 lies inside the body and hides the joint.
        b.Painted(0xF0F0F0).Loft(0.05f,
            [new(-0.4f, 0.75f, -1.2f), new(0.4f, 0.75f, -1.2f), new(0.36f, 1.4f, -1.2f), new(-0.36f, 1.4f, -1.2f)],
            [new(-0.13f, 1.2f, -4.4f), new(0.13f, 1.2f, -4.4f), new(0.11f, 1.5f, -4.4f), new(-0.11f, 1.5f, -4.4f)]);
        // Fin and tailplane.
        b.Painted().Extrude(default, 0.14f, 0.03f, new(-4.05f, 1.3f), new(-4.75f, 2.35f), new(-4.35f, 2.35f), new(-3.6f, 1.35f));
        // The tailplane is missing from the variant that isn't whole.
        if (isWhole)
            b.Painted(0xE2E2E2).Box(new(0, 1.32f, -3.85f), new(1.7f, 0.07f, 0.5f), 0.02f);
        // The upper four corners stand slightly above the sloping nose and the lower four lie
        // within it, so the pane has no gap beneath.
        b.Plain(Glass).Loft(0.03f,
            [new(-0.5f, 1.22f, 1.95f), new(0.5f, 1.22f, 1.95f), new(0.46f, 1.62f, 1.18f), new(-0.46f, 1.62f, 1.18f)],
            [new(-0.5f, 0.95f, 1.7f), new(0.5f, 0.95f, 1.7f), new(0.46f, 1.3f, 0.95f), new(-0.46f, 1.3f, 0.95f)]);
        b.Plain(Glass).Loft(0.03f,
            [new(-0.5f, 1.56f, 1.15f), new(0.5f, 1.56f, 1.15f), new(0.44f, 1.92f, 0.55f), new(-0.44f, 1.92f, 0.55f)],
            [new(-0.5f, 1.3f, 0.9f), new(0.5f, 1.3f, 0.9f), new(0.44f, 1.6f, 0.35f), new(-0.44f, 1.6f, 0.35f)]);
        b.Plain(DarkSteel).Cylinder(new(0, 1.8f, 0.3f), new(0, 2.15f, 0.3f), 0.16f, sides: 8);
        b.BothSides(side =>
        {
            side.Plain(0x6B7077).Cylinder(new(0.58f, 1.55f, -1.05f), new(0.56f, 1.6f, 0.25f), 0.3f, 0.27f, 8);
            // Each dark disc starts inside the engine and ends 0.02 beyond it, because faces in
            // the same plane would flicker.
            side.Plain(0x1D1D1E).Cylinder(new(0.56f, 1.6f, 0.24f), new(0.56f, 1.6f, 0.27f), 0.2f, sides: 8)
                .Cylinder(new(0.58f, 1.55f, -1.04f), new(0.58f, 1.55f, -1.07f), 0.22f, sides: 8);
            side.Painted(0xE2E2E2).Extrude(
                new(1.05f, 0.85f, 0), 1.1f, 0.03f, new(-0.35f, -0.05f), new(-0.35f, 0.07f), new(0.5f, 0.07f), new(0.5f, -0.05f));
            // Pods at the ends of the wings, then a wheel below the hull.
            side.Plain(DarkSteel).Cylinder(new(1.66f, 0.72f, -0.45f), new(1.66f, 0.72f, 0.75f), 0.21f, sides: 8);
            side.Plain(0x1D1D1E).Cylinder(new(1.66f, 0.72f, 0.74f), new(1.66f, 0.72f, 0.78f), 0.16f, sides: 8);
            side.Plain(DarkSteel).Cylinder(new(0.45f, 0.35f, 0.9f), new(0.78f, -0.05f, 0.95f), 0.05f, sides: 5);
            side.Plain(Rubber).Cylinder(new(0.72f, -0.06f, 0.95f), new(0.88f, -0.06f, 0.95f), 0.2f, sides: 8);
        });
        b.Plain(Rubber).Cylinder(new(-0.07f, 0.98f, -3.9f), new(0.07f, 0.98f, -3.9f), 0.15f, sides: 8);
        b.Plain(DarkSteel).Ball(new(0, 0.16f, 2.05f), 0.2f, isFine: false)
            .Cylinder(new(0, 0.08f, 2.1f), new(0, 0.05f, 2.85f), 0.055f, sides: 6);
    }
}
