/*
 * Builds five drones, each from a model and a template that carries the equipment. MakeModel makes
 * the frame, rings and rotors in a given size and lets a callback add what is special to one
 * model. Make passes the finished model to AircraftKit.Build, then uses the weapon to choose the
 * behaviour tree and either a gun or a coin collector. The models are declared before the
 * templates because static fields are initialised in that order.
 */
using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Models;
using Ironvale.Content.Sounds;
using Ironvale.Content.Trees;
using Ironvale.Engine.Graphics;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Aircraft;

/// <summary>
/// Small aircraft with four rotors, which follow their owner. They have a machine gun or missiles, or collect coins.
/// </summary>
public static class Drones
{
    public static readonly Template ScoutModel = MakeModel("DroneScoutModel", 0.82f, Gun);
    public static readonly Template BattleModel = MakeModel("DroneBattleModel", 1.08f, static b =>
    {
        Gun(b);
        b.BothSides(static side => side.Painted(0xE2E2E2).Box(new(0.34f, 0.2f, 0), new(0.14f, 0.26f, 0.8f), 0.04f));
    });

    public static readonly Template FastModel = MakeModel("DroneFastModel", 0.8f, static b =>
    {
        Gun(b);
        b.Painted(0xDDDDDD)
            .Extrude(new(0, 0.3f, 0), 0.07f, 0.01f, new(-0.75f, 0), new(-0.75f, 0.42f), new(-0.5f, 0.42f), new(-0.2f, 0));
        b.BothSides(static side =>
            side.Plain(0xF2B53A).Cylinder(new(0.14f, 0.12f, -0.55f), new(0.14f, 0.12f, -0.7f), 0.07f, sides: 8));
    });

    public static readonly Template MissileModel = MakeModel(
        "DroneMissileModel",
        1,
        static b =>
            b.BothSides(static side => side.Plain(DarkSteel).Box(new(0.36f, 0.02f, 0), new(0.08f, 0.1f, 0.5f), 0.02f)),
        missiles: true);

    public static readonly Template CollectorModel = MakeModel("DroneCollectorModel", 0.9f, static b =>
    {
        // The funnel is wide at the bottom, 0.42 against 0.24. The dark disc reaches 0.01 below
        // its rim, so it shows as the opening.
        b.Plain(0xF2B53A).Cylinder(new(0, -0.3f, 0), new(0, -0.02f, 0), 0.42f, 0.24f, 10);
        b.Plain(0x8A5A1E).Cylinder(new(0, -0.31f, 0), new(0, -0.29f, 0), 0.34f, sides: 10);
    });

    public static readonly Template Scout = Make(ArtefactType.droneInitial, ScoutModel, 40, Weapon.Dot30MachineGun);
    public static readonly Template Battle = Make(ArtefactType.Drone, BattleModel, 70, Weapon.Dot30MachineGun);
    public static readonly Template Fast = Make(ArtefactType.droneFast, FastModel, 45, Weapon.Dot30MachineGun);
    /// <summary>
    /// The missile weapon needs a model made with missiles: true, because only such a model has
    /// missile nodes.
    /// </summary>
    public static readonly Template Missile = Make(ArtefactType.DroneMissile, MissileModel, 55, Weapon.DroneMissile);
    public static readonly Template Collector = Make(ArtefactType.DroneCollector, CollectorModel, 45, Weapon.none);

    /// <summary>
    /// The collision box is the same for all sizes of model. Weapon.none means a drone that
    /// collects coins and has no gun.
    /// </summary>
    private static Template Make(ArtefactType kind, Template model, float health, Weapon weapon) => new(kind.ToString(), drone =>
    {
        var flight = AircraftKit.Build(
            drone, HeliType.Drone, model, new Vector3(1.9f, 0.7f, 1.9f), health, AircraftSounds.DroneHum,
            weapon == Weapon.none ? GameTrees.CollectorDrone : GameTrees.Drone);
        // A weapon other than none and DroneMissile ends up in the last branch and is treated as a
        // machine gun, so a new kind of missile needs a branch of its own.
        if (weapon == Weapon.none)
            drone.Add<CoinCollector>();
        else if (weapon == Weapon.DroneMissile)
            flight.m_Missele = AircraftKit.AddGun(drone, weapon, 0.6f, 26);
        else
            flight.m_Dot30MachineGun = AircraftKit.AddGun(drone, weapon, 3, 45);
        drone.Add<Lookout>();
        drone.Add(new artefactUnit { usualType = kind });
    }) { LivesOnce = true };

    /// <summary>
    /// The size scales the rings, the rotors and the shadow, but not the body, the arms or the
    /// muzzle. The callback draws into the same mesh as the frame and isn't told whether the drone
    /// is whole, so its shapes appear in both variants.
    /// </summary>
    private static Template MakeModel(string name, float size, Action<MeshBuilder> load, bool missiles = false) =>
        new(name, model =>
        {
            var look = model.Add<HeliRender>();
            var parts = new MachineParts(model, name, 0x8C97A6);
            parts.Add("Frame", default, (b, isWhole) =>
            {
                // The body with its glass eye, and four arms.
                b.Painted().Loft(0.04f,
                    [new(-0.32f, 0, -0.5f), new(0.32f, 0, -0.5f), new(0.3f, 0, 0.45f), new(-0.3f, 0, 0.45f)],
                    [new(-0.2f, 0.34f, -0.36f), new(0.2f, 0.34f, -0.36f), new(0.18f, 0.3f, 0.25f), new(-0.18f, 0.3f, 0.25f)]);
                b.Plain(Glass).Ball(new(0, 0.1f, 0.42f), 0.15f, isFine: false);
                for (var i = 0; i < 4; i++)
                {
                    // Arms point at 45, 135, 225 and 315 degrees. They end at z 1.095 for any
                    // size; the near edge of the largest ring, 0.59 × 1.08 = 0.64, is still within
                    // reach.
                    b.At(default, 45 + i * 90).Plain(0xD9D4C6).Box(new(0, 0.14f, 0.62f), new(0.11f, 0.08f, 0.95f), 0.02f);
                    // The damaged variant loses the ring at 225 degrees but keeps its arm, which
                    // is already drawn.
                    if (!isWhole && i == 2)
                        continue;
                    Ring(b, new Vector3(0, 0.16f, 1.15f * size), 0.56f * size);
                }
                // The last arm leaves the builder turned, so it must be reset before the callback
                // draws.
                b.Home();
                load(b);
            });
            for (var i = 0; i < 4; i++)
            {
                // This repeats the angle and distance of the rings, so both must change together.
                // For size 1, each rotor is about 0.81 from the centre along x and z. Its radius
                // of 0.5 fits within the ring's 0.56.
                var at = Vector3.Transform(new Vector3(0, 0.18f, 1.15f * size), Rotations.FromEuler(0, 45 + i * 90, 0));
                look.m_UpperPropellers.Add(AircraftKit.AddRotor(parts, $"Rotor{i}", at, 0.5f * size, 2));
            }
            look.m_ShadowMain = ShadowBelow.Add(model, 2.6f * size, 2.6f * size);
            look.m_FireTransform = parts.Node("Muzzle", new(0, -0.08f, 0.85f));
            if (missiles)
            {
                foreach (var x in (float[])[-0.36f, 0.36f])
                    look.m_MisselesTransform.Add(parts.Node("Missile", new(x, -0.12f, 0.1f)));
            }
        });

    private static void Gun(MeshBuilder b) => b
        .Plain(DarkSteel)
        .Box(new(0, -0.1f, 0.15f), new(0.18f, 0.16f, 0.5f), 0.03f)
        .Plain(Steel).Cylinder(new(0, -0.1f, 0.35f), new(0, -0.1f, 0.85f), 0.045f, sides: 6);

    /// <summary>
    /// The ring is drawn in the builder's current placement, which is how it lands at the end of an
    /// arm. The last of the ten pieces runs from 324 to 360 degrees and so closes the circle.
    /// </summary>
    private static void Ring(MeshBuilder b, Vector3 at, float radius)
    {
        const int sides = 10;
        b.Plain(0xE9DFCB);
        for (var i = 0; i < sides; i++)
        {
            Vector3 Corner(int step) =>
                at + Vector3.Transform(new Vector3(0, 0, radius), Rotations.FromEuler(0, step * 360f / sides, 0));
            b.Cylinder(Corner(i), Corner(i + 1), 0.05f, sides: 4);
        }
    }
}
