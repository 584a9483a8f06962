using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Content.Effects;
using Ironvale.Content.Panels;
using Ironvale.Content.Sounds;
using Ironvale.Content.Trees;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Vehicles;

/// <summary>
/// The vehicle of every player and every bot. The catalogue's entry, chosen by <see cref="LandVehicle.vehicleID"/>, gives it
/// its look, its speeds and its gun.
/// </summary>
public static class BattleTank
{
    public static readonly Template Template = new("BattleTank", static tank =>
    {
        tank.Layer = GameLayers.Players;
        tank.Add<Body>(body =>
        {
            body.Mass = 1500;
            body.SpinDamping = 5;
            body.CentreOfMass = new Vector3(0, 0.3f, 0);
        });
        tank.Add<AudioSource>(source =>
        {
            source.Clip = EngineSounds.TankIdling;
            source.Loop = true;
            source.Volume = 0.35f;
            source.Group = GameMixer.InGameSounds;
        });
        tank.Add<RegMaterialEfect>(material => material.material = MaterialEfect.Metal);
        tank.Add<PerformaceRegister>();

        tank.Add<NetObject>();
        // More often than usual, and followed more gently: so other players' tanks glide instead of twitching.
        tank.Add<KvoNetworkTransform>(sync =>
        {
            sync.transformSyncMode = TransformSyncMode.SyncRigidbody3D;
            sync.sendInterval = 0.05f;
            sync.interpolateMovement = 0.5f;
            sync.interpolateRotation = 10;
        });
        tank.Add<KvoNetworkTransformChild>(turret =>
        {
            turret.syncRotationAxis = AxisSyncMode.AxisY;
            turret.sendInterval = 0.05f;
            turret.interpolateRotation = 0.2f;
        });
        tank.Add<PlayerIdentity>(player => player.m_PrefabCavasName = VehicleSigns.Name);
        tank.Add<Health>(health =>
        {
            health.m_ShieldPrefab = ShieldBubble.Template;
            health.m_ExplosionPrefab = Blasts.VehicleDeath;
            health.m_PrefabHealthBar = VehicleSigns.Health;
            health.m_AudiorSourcer = AddVoice(tank, "HullSound");
            health.takeDamageAudio = [BlastSounds.HullStruck, BlastSounds.HullShaken, BlastSounds.HullTorn];
        });
        tank.Add<Shooting>(gun =>
        {
            gun.m_ShootingAudio = AddVoice(tank, "GunSound");
            gun.m_ChargingClip = GunSounds.Charging;
        });
        tank.Add<SecondaryWeapon>(secondary => secondary.m_ShootingAudio = tank.Require<Shooting>().m_ShootingAudio);
        tank.Add<AutoFire>();
        tank.Add<LandVehicle>(vehicle =>
        {
            vehicle.m_MovementAudio = tank.Require<AudioSource>();
            vehicle.m_EngineIdling = EngineSounds.TankIdling;
            vehicle.m_EngineDriving = EngineSounds.TankDriving;
            vehicle.enableMoveTurrent = true;
        });
        // Many, since players lose as many again with each tank of their own.
        tank.Add<CoinsOnDead>(coins =>
        {
            coins.m_PrefabEfect = CoinShower.Template;
            coins.minCoins = 20;
            coins.maxCoins = 30;
        });

        tank.Add<PlayMove>(player => player.audioListener = tank.Add<AudioListener>(ears => ears.Enabled = false));
        tank.Add<MyInput>();
        tank.Add<BotMove>();
        tank.Add<NavigationAgent>(agent => agent.Speed = 12);
        tank.Add<NavigationObstacle>();
        tank.Add<BehaviourTree>(tree => tree.Asset = GameTrees.TankBot);
        AddRing(tank);
    });

    private static void AddRing(SceneObject tank)
    {
        var ring = new SceneObject("Ring", tank);
        ring.Add<GroundMark>(mark =>
        {
            mark.Region = Sprites.Ring;
            mark.Size = new Vector2(7);
            mark.Colour = Color.White.WithAlpha(0.85f);
            mark.Enabled = false;
        });
        ring.Add<OwnTankMark>();
    }

    private static AudioSource AddVoice(SceneObject tank, string name) =>
        new SceneObject(name, tank).Add<AudioSource>(source => source.Group = GameMixer.InGameSounds);
}
