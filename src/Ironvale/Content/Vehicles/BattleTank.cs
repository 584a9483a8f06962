using Ironvale.Combat.Ai;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Content.Panels;
using Ironvale.Content.Sounds;
using Ironvale.Content.Trees;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Vehicles;

/// <summary>
/// The template of all tanks, those of players and those of the computer. The catalogue's entry, chosen by
/// <see cref="LandVehicle.vehicleID"/>, gives a tank its look, its speeds and its gun.
/// </summary>
public static class BattleTank
{
    // The ring on the ground around the player's own tank. Its dark rim keeps it visible on snow and sand.
    private static readonly Texture OwnRing = new("own ring", 512, 512, static painter => painter
        .Fill(Color.Black.WithAlpha(0))
        .Ring(new(0.5f), 0.435f, 0.08f, Color.FromRgb(0x10182A).WithAlpha(0.85f))
        .Ring(new(0.5f), 0.43f, 0.045f, Color.White));

    public static readonly Template Template = new("BattleTank", static tank =>
    {
        tank.Layer = GameLayers.Players;
        tank.Add(new Body { Mass = 1500, SpinDamping = 5, CentreOfMass = new Vector3(0, 0.3f, 0) });
        tank.Add(new AudioSource
        {
            Clip = EngineSounds.TankIdling,
            Loop = true,
            Volume = 0.35f,
            NearDistance = 5,
            FarDistance = 60,
            Group = GameMixer.Field,
        });
        tank.Add(new RegMaterialEfect { material = MaterialEfect.Metal });
        tank.Add<PerformaceRegister>();

        tank.Add<NetObject>();
        // At 60 frames per second, the vehicle's pose is sent every third frame. An interval above 0.05 seconds would make it
        // every fourth.
        tank.Add(new KvoNetworkTransform
        {
            transformSyncMode = TransformSyncMode.SyncRigidbody3D,
            sendInterval = 0.049f,
            interpolateMovement = 1,
            interpolateRotation = 10,
        });
        tank.Add(new KvoNetworkTransformChild
        {
            syncRotationAxis = AxisSyncMode.AxisY,
            sendInterval = 0.049f,
            interpolateRotation = 0.2f,
            // Bots correct their aim all the time. Turns of less than 0.3 degrees aren't visible, so they aren't sent.
            movementThreshold = 0.3f,
        });
        tank.Add(new PlayerIdentity { m_PrefabCavasName = VehicleSigns.Name });
        tank.Add(new Health
        {
            m_ShieldPrefab = ShieldBubble.Template,
            m_ExplosionPrefab = Blasts.VehicleDeath,
            m_PrefabHealthBar = VehicleSigns.Health,
            m_AudiorSourcer = AddVoice(tank, "HullSound", GameMixer.InGameSounds),
            takeDamageAudio = [BlastSounds.HullStruck, BlastSounds.HullShaken, BlastSounds.HullTorn],
            takeScratchAudio = [BlastSounds.HullPelted],
        });
        tank.Add(new Shooting
        {
            m_ShootingAudio = AddVoice(tank, "GunSound", GameMixer.Field),
            m_ChargingClip = GunSounds.Charging,
        });
        tank.Add(new SecondaryWeapon { m_ShootingAudio = tank.Require<Shooting>().m_ShootingAudio });
        tank.Add<AutoFire>();
        tank.Add(new LandVehicle
        {
            m_MovementAudio = tank.Require<AudioSource>(),
            m_EngineIdling = EngineSounds.TankIdling,
            m_EngineDriving = EngineSounds.TankDriving,
            // With a wider range, the engine's pitch would jump with every touch of the keys.
            m_PitchRange = 0.05f,
            enableMoveTurrent = true,
        });
        // Players earn the coins that destroyed tanks drop. The tank of a human player drops 6 or 7, because that player pays for
        // them, and with more of them frequent deaths would use up all earnings.
        tank.Add(new CoinsOnDead { m_PrefabEfect = CoinShower.Template, minCoins = 32, maxCoins = 38, shareOfPlayers = 0.2f });

        tank.Add(new PlayMove
        {
            audioListener = tank.Add(new AudioListener { Enabled = false }),
            m_ClipChangeSecWeapon = InterfaceSounds.WeaponChanged,
        });
        tank.Add<MyInput>();
        tank.Add<BotMove>();
        tank.Add(new NavigationAgent { Speed = 12 });
        tank.Add<NavigationObstacle>();
        tank.Add(new BehaviourTree { Asset = GameTrees.TankBot });
        var ring = AddRing(tank);
        tank.Add(new SideMark { m_OwnSign = ring });
        tank.Add(new TankMoments
        {
            m_HitSign = MomentSigns.Hit,
            m_KillSign = MomentSigns.Kill,
            m_HitClip = MomentSounds.Hit,
            m_KillClip = MomentSounds.Kill,
        });
        MomentSigns.AddChargeGauge(tank, ring);
    });

    private static GroundMark AddRing(SceneObject tank)
    {
        var ring = new SceneObject("Ring", tank) { Layer = GameLayers.Signs };
        return ring.Add(new GroundMark
        {
            Texture = OwnRing,
            Region = new Rect(0, 0, 1, 1),
            Size = new Vector2(7.4f),
            Colour = Color.White.WithAlpha(0.85f),
            Enabled = false,
        });
    }

    private static AudioSource AddVoice(SceneObject tank, string name, MixerGroup group) =>
        new SceneObject(name, tank).Add(new AudioSource { Group = group });
}
