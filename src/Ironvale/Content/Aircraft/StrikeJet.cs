/*
 * Builds the jet in three templates: the exhaust flame, the visible model and the object that
 * flies. The model records its bomb nodes, turbines, wheels and shadow in JetRender. The flying
 * object holds the body, health, weapon, sounds and behaviour tree, and hands the model and the
 * flame to Jet as prefabs. Both must be declared above it, since static fields are initialised
 * from top to bottom. In all shapes z points forwards and negative x is the left side.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Models;
using Ironvale.Content.Sounds;
using Ironvale.Content.Trees;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Aircraft;

/// <summary>
/// A jet with swept wings and three bombs. Its behaviour tree moves it, and <see cref="Jet"/> turns it into the direction of its
/// flight.
/// </summary>
public static class StrikeJet
{
    /// <summary>
    /// Particles live for 0.08 to 0.16 seconds at a speed of 5 to 8, so the flame is roughly 0.4 to
    /// 1.3 long. They move with the object, because a fast jet would otherwise leave them behind.
    /// </summary>
    private static readonly Template Flame = new("JetFlame", static flame => flame.Add(new ParticleSystem
    {
        Settings = ParticleKinds.Fire with
        {
            PerSecond = 70,
            Speed = new(5, 8),
            Spread = 4,
            Radius = 0.08f,
            Size = new(0.5f, 0.7f),
            Lifetime = new(0.08f, 0.16f),
            Acceleration = default,
            MovesWithObject = true,
        },
    }));

    public static readonly Template Model = new("StrikeJetModel", static model =>
    {
        var look = model.Add<JetRender>();
        var parts = new MachineParts(model, "jet", 0xF2B02E);
        parts.Add("Hull", default, Hull);
        // There is one node for each round of ammunition: the left wing, the right wing, then the
        // centre. A change to their number also concerns maxCountAmmo in the template.
        foreach (var (x, z) in ((float, float)[])[(-1.5f, -0.4f), (1.5f, -0.4f), (0, 0.4f)])
            look.m_BigMisselesTransform.Add(parts.Node("Bomb", new(x, -0.55f, z)));
        look.m_ShadowMain = ShadowBelow.Add(model, 5, 9);
        // The turbine nodes lie at z -4.35, where the nozzles in Hull end.
        look.m_turbine1 = parts.Node("Turbine1", new(-0.42f, 0, -4.35f));
        look.m_turbine2 = parts.Node("Turbine2", new(0.42f, 0, -4.35f));
        // The half turn makes the forward direction of each node point out of the back of the jet.
        foreach (var turbine in new[] { look.m_turbine1, look.m_turbine2 })
            turbine.LocalRotation = Rotations.FromEuler(0, 180, 0);
        // Each wheel is a part of its own, with its origin at the axle, so it can move separately
        // from the hull.
        look.m_FrontWheel = parts.Add("Front wheel", new(0, -0.75f, 2.4f), static (b, _) => Wheel(b));
        look.m_LeftWheel = parts.Add("Left wheel", new(-0.9f, -0.75f, -0.9f), static (b, _) => Wheel(b));
        look.m_rightWheel = parts.Add("Right wheel", new(0.9f, -0.75f, -0.9f), static (b, _) => Wheel(b));
        // White trails behind the tips of the wings.
        foreach (var x in (float[])[-3.6f, 3.6f])
            parts.Node("Tip", new(x, 0, -2.1f)).Add(new Trail
            {
                Width = 0.16f,
                EndWidth = 2.5f,
                Time = 0.9f,
                Colour = Color.White.WithAlpha(0.55f),
                Region = Sprites.Band,
            });
    });

    public static readonly Template Template = new("StrikeJet", static jet =>
    {
        jet.Layer = GameLayers.Vehicles;
        // A kinematic body isn't moved by forces or gravity, which leaves the movement to the
        // behaviour tree.
        jet.Add(new Body { Mass = 4000, IsKinematic = true });
        // The box covers the fuselage but not the wings, which span 7.2, so a shot through an
        // outer wing doesn't hit it.
        jet.Add(new BoxCollider { Size = new Vector3(2.4f, 1.2f, 8) });
        jet.Add(new RegMaterialEfect { material = MaterialEfect.Metal });
        jet.Add<NetObject>();
        // The server and each client turn the jet into the direction of its flight, so no rotation is sent.
        jet.Add(new KvoNetworkTransform
        {
            transformSyncMode = TransformSyncMode.SyncTransform,
            syncRotationAxis = AxisSyncMode.None,
            interpolateMovement = 0.3f,
        });
        jet.Add(new BehaviourTree { Asset = GameTrees.Jet });
        jet.Add(new Health
        {
            startingHealth = 120,
            m_ExplosionPrefab = Blasts.EquipmentDeath,
            m_AudiorSourcer = AddVoice(jet, "HullSound"),
            takeDamageAudio = [BlastSounds.HullStruck],
            takeScratchAudio = [BlastSounds.HullPelted],
        });
        // At six shots per second, the three rounds can leave within about a third of a second.
        // The two launch forces are equal, so there is no range between a weak and a strong shot.
        jet.Add(new Shooting
        {
            weapon = Weapon.BigTrackMissile,
            maxCountAmmo = 3,
            firesPerSecond = 6,
            minLaunchForce = 27,
            maxLaunchForce = 27,
            retreat = 0,
            m_ShootingAudio = AddVoice(jet, "GunSound"),
        });
        // The engines loop on a source of their own, and their group replaces the one that
        // AddVoice sets.
        var roar = AddVoice(jet, "Engines");
        roar.Clip = AircraftSounds.JetRoar;
        roar.Loop = true;
        roar.Group = GameMixer.Field;
        // The jet is audible long before it is in view.
        roar.NearDistance = 22;
        roar.FarDistance = 220;
        jet.Add(new PilotRadio
        {
            m_audioSourceRadio = AddVoice(jet, "Radio"),
            m_EliminatedAudio = [AircraftSounds.Hit, AircraftSounds.HitAgain],
        });
        jet.Add(new Jet
        {
            m_PrefabRender = Model,
            m_PrefabJetFire = Flame,
            m_audioSource = roar,
        });
    }) { LivesOnce = true };

    /// <summary>
    /// Each sound gets its own child object and source, so that the radio, hits, gun and engines
    /// can be heard at the same time.
    /// </summary>
    private static AudioSource AddVoice(SceneObject jet, string name) =>
        new SceneObject(name, jet).Add(new AudioSource { Group = GameMixer.InGameSounds });

    /// <summary>
    /// The strut rises 0.6 above the axle. With the front axle at y -0.75 it ends at -0.15, inside
    /// the nose, so no gap shows.
    /// </summary>
    private static void Wheel(MeshBuilder b) => b
        .Plain(Steel).Cylinder(new(0, 0.6f, 0), new(0, 0, 0), 0.05f, sides: 5)
        .Plain(Rubber).Cylinder(new(-0.09f, 0, 0), new(0.09f, 0, 0), 0.2f, sides: 8);

    /// <summary>
    /// Neighbouring shapes overlap a little to hide their joints: the white front starts at z 1.58,
    /// while the body ends at 1.6. Both rings of a loft list their corners in the same order, or
    /// the sides would twist.
    /// </summary>
    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // The flat body, its white front with a thin nose, and the cockpit's glass.
        b.Painted().Loft(0.08f,
            [new(-0.8f, -0.35f, -4), new(0.8f, -0.35f, -4), new(0.75f, 0.32f, -4), new(-0.75f, 0.32f, -4)],
            [new(-0.5f, -0.32f, 1.6f), new(0.5f, -0.32f, 1.6f), new(0.42f, 0.42f, 1.6f), new(-0.42f, 0.42f, 1.6f)]);
        b.Painted(0xF2F2F2).Loft(0.05f,
            [new(-0.5f, -0.32f, 1.58f), new(0.5f, -0.32f, 1.58f), new(0.42f, 0.42f, 1.58f), new(-0.42f, 0.42f, 1.58f)],
            [new(-0.13f, -0.18f, 3.9f), new(0.13f, -0.18f, 3.9f), new(0.11f, 0.06f, 3.9f), new(-0.11f, 0.06f, 3.9f)]);
        b.Plain(0xF4ECDA).Cylinder(new(0, -0.06f, 3.85f), new(0, -0.08f, 5), 0.12f, 0.01f, 6);
        b.Plain(Glass).Loft(0.05f,
            [new(-0.3f, 0.35f, 0.9f), new(0.3f, 0.35f, 0.9f), new(0.2f, 0.78f, 1.2f), new(-0.2f, 0.78f, 1.2f)],
            [new(-0.24f, 0.2f, 2.9f), new(0.24f, 0.2f, 2.9f), new(0.12f, 0.32f, 2.75f), new(-0.12f, 0.32f, 2.75f)]);
        // Coordinates are given for positive x only, and BothSides adds the other side. The wing's
        // root lies inside the body, and its pale tip starts at 2.88, just before the wing ends at
        // 2.9.
        b.BothSides(side =>
        {
            // Wing, its pale tip, air intake, tailplane, fin and jet nozzle.
            side.Painted().Loft(0.02f,
                [new(0.5f, 0.07f, 1.3f), new(0.6f, 0.07f, -2.2f), new(2.9f, 0.03f, -2.3f), new(2.9f, 0.03f, -1)],
                [new(0.5f, -0.09f, 1.3f), new(0.6f, -0.09f, -2.2f), new(2.9f, -0.05f, -2.3f), new(2.9f, -0.05f, -1)]);
            side.Plain(0xF4ECDA).Loft(0.02f,
                [new(2.88f, 0.03f, -1), new(2.88f, 0.03f, -2.3f), new(3.6f, 0.02f, -2.35f), new(3.6f, 0.02f, -1.5f)],
                [new(2.88f, -0.05f, -1), new(2.88f, -0.05f, -2.3f), new(3.6f, -0.04f, -2.35f), new(3.6f, -0.04f, -1.5f)]);
            // The dark face of the intake stands 0.03 in front of its box, so the two don't share
            // a plane.
            side.Painted(0xE2E2E2).Box(new(0.72f, -0.08f, 0.2f), new(0.42f, 0.5f, 2.2f), 0.06f)
                .Plain(0x1D1D1E).Box(new(0.72f, -0.08f, 1.31f), new(0.32f, 0.38f, 0.04f), 0.01f);
            side.Painted(0xE8E8E8).Loft(0.02f,
                [new(0.7f, 0.06f, -3.1f), new(0.7f, 0.06f, -4.3f), new(2.1f, 0.04f, -4.7f), new(2.1f, 0.04f, -4)],
                [new(0.7f, -0.04f, -3.1f), new(0.7f, -0.04f, -4.3f), new(2.1f, -0.03f, -4.7f), new(2.1f, -0.03f, -4)]);
            // Without isWhole both fins are missing, because this runs within BothSides.
            if (isWhole)
                side.Painted().Loft(0.02f,
                    [new(0.58f, 0.25f, -2.5f), new(0.58f, 0.25f, -4.2f), new(0.95f, 1.6f, -4.6f), new(0.95f, 1.6f, -3.9f)],
                    [new(0.66f, 0.25f, -2.5f), new(0.66f, 0.25f, -4.2f), new(1.03f, 1.6f, -4.6f), new(1.03f, 1.6f, -3.9f)]);
            side.Plain(DarkSteel).Cylinder(new(0.42f, -0.02f, -3.95f), new(0.42f, -0.02f, -4.35f), 0.33f, 0.28f, 10);
            // The glowing disc is narrower than the nozzle and ends 0.02 behind it, so it remains
            // visible inside a dark rim.
            side.Plain(0xFF9A3C).Cylinder(new(0.42f, -0.02f, -4.34f), new(0.42f, -0.02f, -4.37f), 0.22f, sides: 10);
        });
    }
}
