using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Models;
using Ironvale.Content.Panels;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Aircraft;

/// <summary>Builds what helicopters and drones have in common.</summary>
internal static class AircraftKit
{
    /// <summary>The material of the faint disc that shows where the blades turn.</summary>
    private static readonly Material Blur = new("rotor blur", Surface.Transparent) { Colour = Color.White.WithAlpha(0.13f) };

    /// <param name="aircraft">The object to which the parts are added.</param>
    /// <param name="kind">The role of the aircraft.</param>
    /// <param name="model">The template of its visible model.</param>
    /// <param name="size">The size of its collision box, in metres.</param>
    /// <param name="health">Its health at the start.</param>
    /// <param name="sound">The sound of its rotors.</param>
    /// <param name="mind">Its behaviour tree.</param>
    public static Heli Build(
        SceneObject aircraft, HeliType kind, Template model, Vector3 size, float health, AudioClip sound, TreeAsset? mind)
    {
        aircraft.Layer = GameLayers.Vehicles;
        // The body must be the first child, because that is the child that leans in flight.
        var body = new SceneObject("Body", aircraft);
        aircraft.Add(new Body { Mass = 1000, IsKinematic = true });
        aircraft.Add(new BoxCollider { Centre = new Vector3(0, size.Y / 2, 0), Size = size });
        aircraft.Add(new RegMaterialEfect { material = MaterialEfect.Metal });
        aircraft.Add<NetObject>();
        aircraft.Add(new KvoNetworkTransform
        {
            transformSyncMode = TransformSyncMode.SyncTransform,
            syncRotationAxis = AxisSyncMode.AxisY,
            interpolateMovement = 0.25f,
            interpolateRotation = 0.25f,
        });
        aircraft.Add(new NavigationAgent { Enabled = false, Radius = 1, WallDistance = 2, Acceleration = 7 });
        aircraft.Add(new BehaviourTree { Asset = mind });
        aircraft.Add(new Health
        {
            startingHealth = health,
            m_ExplosionPrefab = Blasts.EquipmentDeath,
            // Drones are so many that their bars would hide the fight.
            m_PrefabHealthBar = kind == HeliType.Drone ? null : VehicleSigns.Health,
            m_AudiorSourcer = AddVoice(aircraft, "HullSound"),
            takeDamageAudio = [BlastSounds.HullStruck],
            takeScratchAudio = [BlastSounds.HullPelted],
        });
        aircraft.Add(new AutoFire { m_minDifAngleToFire = 4 });
        var rotors = AddVoice(aircraft, "Rotors");
        rotors.Clip = sound;
        rotors.Loop = true;
        rotors.Group = GameMixer.Field;
        aircraft.Add(new PilotRadio
        {
            m_audioSourceRadio = AddVoice(aircraft, "Radio"),
            m_EliminatedAudio = [AircraftSounds.Hit, AircraftSounds.HitAgain],
        });
        var mark = aircraft.Add<SideMark>();
        if (kind == HeliType.Drone)
            mark.m_Width = SideMark.k_Thin;
        return aircraft.Add(new Heli
        {
            m_HeliType = kind,
            m_PrefabRender = model,
            m_PrefabParent = body,
            RotorPower = 0,
            m_audioSource = rotors,
            m_PrefabDustLanding = RotorWash.Template,
        });
    }

    public static Shooting AddGun(SceneObject aircraft, Weapon weapon, float perSecond, float force) =>
        aircraft.Add(new Shooting
        {
            weapon = weapon,
            firesPerSecond = perSecond,
            minLaunchForce = force,
            maxLaunchForce = force,
            maxChargeTime = 0.1f,
            retreat = 0,
            m_ShootingAudio = AddVoice(aircraft, weapon.ToString()),
        });

    /// <summary>Adds a rotor: blades with yellow tips, and a faint disc around them.</summary>
    public static SceneObject AddRotor(
        MachineParts parts, string name, Vector3 at, float radius, int blades, SceneObject? parent = null)
    {
        var rotor = parts.Add(name, at, (b, isWhole) =>
        {
            b.Plain(Fittings.DarkSteel).Cylinder(new(0, -0.12f, 0), new(0, 0.12f, 0), radius * 0.055f, sides: 8);
            for (var i = 0; i < (isWhole ? blades : blades - 1); i++)
            {
                b.At(default, i * 360f / blades).Plain(0x33363B)
                    .Box(new(0, 0, radius * 0.47f), new(radius * 0.055f, 0.04f, radius * 0.86f), 0.012f);
                b.Plain(0xF2B53A).Box(new(0, 0, radius * 0.95f), new(radius * 0.058f, 0.045f, radius * 0.1f), 0.012f);
            }
            b.Home();
        }, parent);
        rotor.Require<MeshRenderer>().IsOutlined = false;
        new SceneObject("Blur", rotor).Add(new MeshRenderer { Mesh = Template.Share(() => Disc(radius)), Material = Blur, CastsShadow = false });
        return rotor;
    }

    private static AudioSource AddVoice(SceneObject aircraft, string name) =>
        new SceneObject(name, aircraft).Add(new AudioSource { Group = GameMixer.InGameSounds });

    private static Mesh Disc(float radius)
    {
        var b = new MeshBuilder().Vary(0).Plain(0xE9EEF2);
        const int sides = 20;
        Span<Vector3> rim = stackalloc Vector3[sides];
        for (var i = 0; i < sides; i++)
            rim[i] = Vector3.Transform(new Vector3(0, 0.03f, radius), Rotations.FromEuler(0, i * 360f / sides, 0));
        return b.Facet(rim).Build($"rotor blur {radius}");
    }
}
