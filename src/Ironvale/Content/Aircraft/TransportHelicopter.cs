/*
 * Defines two templates: one for the helicopter's visible model and one for the helicopter that
 * flies in a match. The second hands the first to AircraftKit.Build, then hangs three exit points
 * on the flight object it gets back. Hull shapes the body's mesh, and the rotors are separate
 * parts placed on the masts that Hull draws. Positions have y upwards and z towards the nose, so
 * the ramp is at negative z.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Models;
using Ironvale.Content.Sounds;
using Ironvale.Content.Trees;
using Ironvale.Engine.Graphics;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Aircraft;

/// <summary>A large helicopter that brings soldiers, with one rotor behind the other and a ramp at the back.</summary>
public static class TransportHelicopter
{
    public static readonly Template Model = new("TransportHelicopterModel", static model =>
    {
        var look = model.Add<HeliRender>();
        var parts = new MachineParts(model, "transport helicopter", 0xC2A66B);
        parts.Add("Hull", default, Hull);
        // The masts in Hull end exactly at these two rotor positions, so a rotor and its mast must
        // be moved together.
        look.m_UpperPropellers.Add(AircraftKit.AddRotor(parts, "Front rotor", new(0, 2.5f, 2.5f), 3.1f, 3));
        look.m_UpperPropellers.Add(AircraftKit.AddRotor(parts, "Back rotor", new(0, 3.25f, -2.9f), 3.1f, 3));
        look.m_ShadowMain = ShadowBelow.Add(model, 3, 9.5f);
        look.m_ShadowRotor = ShadowBelow.Add(model, 6.2f, 11.5f, 0.2f);
    });

    public static readonly Template Template = new("TransportHelicopter", static helicopter =>
    {
        // The exits depend on the shape in Hull: the ramp ends at z = -4.5, so exits at -4.8 lie
        // just behind it, and x = 2 is clear of the side, which reaches 1.25.
        var flight = AircraftKit.Build(
            helicopter, HeliType.Transport, Model, new Vector3(2.2f, 2.4f, 7), health: 90, AircraftSounds.TransportRotor,
            GameTrees.TransportHelicopter);
        // Soldiers get out behind the ramp and at the front door.
        foreach (var (x, z) in ((float, float)[])[(-0.7f, -4.8f), (0.7f, -4.8f), (2, 1.4f)])
            flight.m_ExtratPoints.Add(new SceneObject("Exit", helicopter) { LocalPosition = new(x, 0, z) });
    }) { LivesOnce = true };

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // The outline's points are pairs of z and y, and 1.9 is the width across x. The sides are
        // therefore at x = 0.95 and -0.95, which the parts below rely on.
        b.Painted().Extrude(
            default, 1.9f, 0.16f, new(-3.6f, 0.95f), new(-3.7f, 2), new(2.6f, 2), new(3.35f, 1.75f), new(3.95f, 1),
            new(3.6f, 0.45f), new(2.8f, 0.3f), new(-2.6f, 0.3f));
        b.Painted(0xF4F4F4).Box(new(0, 1.15f, 0), new(1.96f, 0.2f, 6), 0.03f);
        // The pylons that carry the rotors: a low one in front, a high one behind.
        b.Painted(0xEAEAEA).Extrude(default, 0.9f, 0.1f, new(1.6f, 1.9f), new(1.9f, 2.42f), new(2.9f, 2.42f), new(3.2f, 1.8f));
        b.Painted(0xEAEAEA)
            .Extrude(default, 0.75f, 0.1f, new(-3.7f, 1.8f), new(-3.6f, 3.15f), new(-2.4f, 3.15f), new(-1.5f, 1.9f));
        b.Plain(DarkSteel).Cylinder(new(0, 2.35f, 2.5f), new(0, 2.5f, 2.5f), 0.2f, sides: 8)
            .Cylinder(new(0, 3.1f, -2.9f), new(0, 3.25f, -2.9f), 0.2f, sides: 8);
        // The pane follows the sloping nose a few centimetres in front of it; further back, the
        // hull would hide it.
        b.Plain(Glass).Loft(0.04f,
            [new(-0.82f, 1.08f, 3.97f), new(0.82f, 1.08f, 3.97f), new(0.74f, 1.72f, 3.42f), new(-0.74f, 1.72f, 3.42f)],
            [new(-0.82f, 1, 3.7f), new(0.82f, 1, 3.7f), new(0.74f, 1.6f, 3.15f), new(-0.74f, 1.6f, 3.15f)]);
        // The ramp is always down. A badly hit helicopter has lost it.
        if (isWhole)
            b.Plain(DarkSteel).Loft(0.03f,
                [new(-0.75f, 0.42f, -2.9f), new(0.75f, 0.42f, -2.9f), new(0.75f, 0.34f, -2.9f), new(-0.75f, 0.34f, -2.9f)],
                [new(-0.7f, 0.1f, -4.5f), new(0.7f, 0.1f, -4.5f), new(0.7f, 0.04f, -4.5f), new(-0.7f, 0.04f, -4.5f)]);
        b.Plain(0x1D1D1E).Box(new(0, 1.25f, -3.68f), new(1.45f, 1.2f, 0.06f), 0.02f);
        // Positions in here are for the side with positive x only. The wheels' centres are at y =
        // 0.2 with a radius of 0.2, so they touch the ground at y = 0.
        b.BothSides(side =>
        {
            // The windows stand at z = 1.9, 0.75, -0.4 and -1.55, and reach from x = 0.94 inside
            // the wall to 0.985 outside it.
            for (var i = 0; i < 4; i++)
                side.Plain(0x24323F)
                    .Cylinder(new(0.94f, 1.5f, 1.9f - i * 1.15f), new(0.985f, 1.5f, 1.9f - i * 1.15f), 0.2f, sides: 8);
            side.Painted(0xE0E0E0).Box(new(1.05f, 0.55f, -0.6f), new(0.4f, 0.5f, 3.4f), 0.12f);
            side.Plain(0x6B7077).Cylinder(new(0.66f, 2.25f, -3.4f), new(0.66f, 2.25f, -2), 0.3f, 0.26f, 8);
            side.Plain(0x1D1D1E).Cylinder(new(0.66f, 2.25f, -2.01f), new(0.66f, 2.25f, -1.97f), 0.19f, sides: 8);
            side.Plain(Rubber).Cylinder(new(0.95f, 0.2f, 2.5f), new(1.15f, 0.2f, 2.5f), 0.2f, sides: 8)
                .Cylinder(new(0.95f, 0.2f, -2), new(1.15f, 0.2f, -2), 0.2f, sides: 8);
        });
    }
}
