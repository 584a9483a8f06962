using Ironvale.Combat.Damage;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Mines;

/// <summary>
/// The mines, each named after its weapon. A mine reacts to units in a zone around it, and is armed when the vehicle that laid
/// it leaves this zone. Vehicles lay mines up to 1.6 metres from their hull, so the zones of their mines reach farther.
/// <see cref="MineActivation"/> arms mines, <see cref="MagneticForce"/> moves the magnetic and the seeking ones.
/// </summary>
public static class MineTemplates
{
    private const string Lamp = "Lamp";

    private static readonly Material Idle = new("armed mine") { Colour = Color.FromRgb(0xFFB23D), Emission = 0.7f };
    private static readonly Material Alarm = new("mine about to go off") { Colour = Color.FromRgb(0xFF3B2A), Emission = 1 };

    private static readonly Color OwnRingEdge = Color.FromRgb(0x10151F).WithAlpha(0.5f);

    private static readonly AnimationGraph Blinking = new AnimationGraph("blinking mine")
        .State("Blink", new Clip("blink", 1.1f, loops: true)
            .Scale(Lamp, (0, new(1)), (0.12f, new(1.5f)), (0.3f, new(1)), (0.9f, new(1))));

    /// <summary>Explodes immediately when a soldier or a vehicle other than its owner's comes near.</summary>
    public static readonly Template TankMine = new(nameof(TankMine), static mine =>
        Build(mine, Weapon.TankMine, MineMeshes.Tank, height: 0.35f, range: 2.4f)) { LivesOnce = true };

    /// <summary>
    /// A tank mine that the enemies of a campaign level have laid. They know where it is, so only players set it off, by driving
    /// over it.
    /// </summary>
    public static readonly Template EnemyMine = new(nameof(EnemyMine), static mine =>
    {
        var explosion = Build(mine, Weapon.TankMine, MineMeshes.Tank, height: 0.35f, range: 0.9f).m_Explosion;
        explosion.detectAreas.AsSpan()[0].m_MaskLayer = 1 << GameLayers.Players;
        explosion.canHit = true;
    }) { LivesOnce = true };

    /// <summary>Moves to an enemy vehicle that comes near, and holds on to it for a few seconds before it explodes.</summary>
    public static readonly Template MineMagnetic = new(nameof(MineMagnetic), static mine =>
    {
        AddMagnet(mine, speed: 5, range: 7);
        Build(mine, Weapon.MineMagnetic, MineMeshes.Magnetic, height: 0.24f, range: 2.4f);
    }) { LivesOnce = true };

    /// <summary>
    /// Chases an enemy vehicle that comes near, and explodes next to it. Most vehicles are faster than the mine.
    /// </summary>
    public static readonly Template MineSeek = new(nameof(MineSeek), static mine =>
    {
        AddMagnet(mine, speed: 6, range: 8);
        Build(mine, Weapon.MineSeek, MineMeshes.Seeker, height: 0.76f, range: 2.4f).m_stickOnDelayExplosion = 0.1f;
    }) { LivesOnce = true };

    /// <summary>Beeps for a moment when a soldier or a vehicle other than its owner's comes near, then explodes.</summary>
    public static readonly Template MineProximity = new(nameof(MineProximity), static mine =>
        Build(mine, Weapon.MineProximity, MineMeshes.Proximity, height: 0.35f, range: 3.2f, delay: 0.9f)) { LivesOnce = true };

    private static int Prey => 1 << GameLayers.Players | 1 << GameLayers.Vehicles | Layers.Mask("Bos");

    private static int Trespassers => Prey | 1 << GameLayers.Terrorist | 1 << GameLayers.Military | Layers.Mask("Enemy");

    /// <param name="mine">The template's object.</param>
    /// <param name="weapon">The kind of weapon.</param>
    /// <param name="mesh">The mesh of the body.</param>
    /// <param name="height">The height of the lamp, in metres.</param>
    /// <param name="range">The distance at which the mine reacts, in metres.</param>
    /// <param name="delay">Seconds between the mine's reaction and its explosion.</param>
    private static MineActivation Build(SceneObject mine, Weapon weapon, Mesh mesh, float height, float range, float delay = 0)
    {
        mine.Layer = Layers.Number("Mine");
        if (mine.Get<NetObject>() is null)
            AddBody(mine);
        mine.Add(new MeshRenderer { Mesh = mesh });
        mine.Add(new AudioSource { Group = GameMixer.InGameSounds });
        var zone = AddZone(mine, "Zone", range);
        var explosion = mine.Add(new Explosion
        {
            weaponType = weapon,
            detectAreas = [new DetectAreas(zone, delay, Trespassers)],
        });
        zone.Object.Add(new ContinuousDetector { m_Explosion = explosion });
        var lamp = new SceneObject(Lamp, mine) { LocalPosition = new(0, height, 0) };
        var activation = mine.Add(new MineActivation
        {
            m_Explosion = explosion,
            m_SphereCollider = zone,
            RangeView = range,
            m_MineLight = lamp.Add(new MeshRenderer { Mesh = MineMeshes.Light, Material = Idle }),
            m_IdleLight = Idle,
            m_ActivedLight = Alarm,
            m_animator = mine.Add(new Animator { Graph = Blinking }),
            // The beeping has an audio source of its own, so that it can stop while the explosion sounds.
            m_BeepActivation = new SceneObject("Beeper", mine).Add(new AudioSource
            {
                Group = GameMixer.InGameSounds,
                // The beep is audible only near the mine, so players know that they are close to it.
                NearDistance = 8,
                FarDistance = 35,
            }),
            m_BeepClip = ItemSounds.Beep,
            m_SoundFadeEfect = 0.2f,
        });
        mine.Add<SideMark>();
        var ring = new SceneObject("Ring", mine) { LocalPosition = new(0, 0.06f, 0), Layer = GameLayers.Signs };
        ring.Add(new MineMark
        {
            m_Mine = activation,
            // The dark edge makes the ring stand out on every ground.
            m_Edge = ring.Add(new Line { Colour = OwnRingEdge, Width = 0.8f, IsOnGround = true, Enabled = false }),
            m_Line = ring.Add(new Line { Colour = Color.White, Width = 0.5f, IsOnGround = true, Enabled = false }),
        });
        return activation;
    }

    private static void AddMagnet(SceneObject mine, float speed, float range)
    {
        AddBody(mine);
        mine.Add(new KvoNetworkTransform { transformSyncMode = TransformSyncMode.SyncTransform });
        mine.Add(new MagneticForce
        {
            m_DetectCollider = AddZone(mine, "Magnet", range),
            m_MineCollider = mine.Require<BoxCollider>(),
            RangeView = range,
            m_magneticForce = speed,
            m_MaskLayer = Prey,
            m_Audio = new SceneObject("Clank", mine).Add(new AudioSource { Group = GameMixer.InGameSounds }),
            audioOnStick = ItemSounds.Stick,
        });
    }

    private static void AddBody(SceneObject mine)
    {
        mine.Add(new Body { Mass = 20, IsKinematic = true });
        mine.Add(new BoxCollider { Centre = new(0, 0.2f, 0), Size = new(1.1f, 0.4f, 1.1f), IsTrigger = true });
        mine.Add<NetObject>();
    }

    // Shots pass through the zone's layer, so that they can't hit the mine anywhere but at its body.
    private static SphereCollider AddZone(SceneObject mine, string name, float range) =>
        new SceneObject(name, mine) { Layer = GameLayers.IgnoreRaycast }.Add(new SphereCollider
        {
            Radius = range,
            IsTrigger = true,
        });
}
