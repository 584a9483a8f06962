/*
 * Puts together lorries that a behaviour tree drives. Build adds the components that such lorries
 * share, while its caller hands in what differs: the tree, the health and the vehicle. The
 * template here and FuelTruck both go through it. They create the health and the vehicle inside
 * their template's function, so that lorries don't share them.
 */
using Ironvale.Combat.Ai;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Content.Models;
using Ironvale.Content.Panels;
using Ironvale.Content.Sounds;
using Ironvale.Content.Trees;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Vehicles;

/// <summary>An unarmed lorry, such as those that bring soldiers.</summary>
public static class TransportTruck
{
    /// <summary>
    /// The exits are children of the lorry, 1.2 apart. They are created while Build's arguments are
    /// evaluated, so before Build adds anything.
    /// </summary>
    public static readonly Template Template = new(nameof(TransportTruck), static truck => Build(
        truck,
        GameTrees.TransportTruck,
        new Health
        {
            startingHealth = 90,
            m_ShieldPrefab = ShieldBubble.Template,
            m_ExplosionPrefab = Blasts.VehicleDeath,
            m_PrefabHealthBar = VehicleSigns.Health,
        },
        new LandVehicle
        {
            m_VehicleType = VehicleType.Transport,
            m_PrefabRender = Lorry.Model,
            m_ExtratPoints =
            [
                new SceneObject("Exit", truck) { LocalPosition = new(-0.6f, 0, -3.4f) },
                new SceneObject("Exit", truck) { LocalPosition = new(0.6f, 0, -3.4f) },
            ],
        }));

    /// <summary>Adds everything that lorries without a player need.</summary>
    internal static void Build(SceneObject truck, TreeAsset mind, Health health, LandVehicle vehicle)
    {
        truck.Layer = GameLayers.Vehicles;
        truck.Add(new Body { Mass = 1800, SpinDamping = 5, CentreOfMass = new Vector3(0, 0.3f, 0) });
        // The engine's sounds and source are set here, whatever the caller put into these fields,
        // and before the vehicle joins the lorry.
        vehicle.m_EngineIdling = EngineSounds.LorryIdling;
        vehicle.m_EngineDriving = EngineSounds.LorryDriving;
        // The source is taken from Add itself, since a fuel truck already has another one for its
        // explosion, and a search by type could find that.
        vehicle.m_MovementAudio = truck.Add(new AudioSource
        {
            Clip = EngineSounds.LorryIdling,
            Loop = true,
            Volume = 0.35f,
            Group = GameMixer.InGameSounds,
        });
        truck.Add(new RegMaterialEfect { material = MaterialEfect.Metal });
        truck.Add<PerformaceRegister>();
        truck.Add<NetObject>();
        truck.Add(new KvoNetworkTransform { transformSyncMode = TransformSyncMode.SyncRigidbody3D, interpolateMovement = 0.5f });
        truck.Add(health);
        truck.Add(vehicle);
        truck.Add<BotMove>();
        truck.Add(new NavigationAgent { Speed = 10 });
        truck.Add<NavigationObstacle>();
        truck.Add(new BehaviourTree { Asset = mind });
        truck.Add<SideMark>();
    }
}
