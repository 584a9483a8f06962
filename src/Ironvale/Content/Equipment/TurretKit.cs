using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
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

namespace Ironvale.Content.Equipment;

/// <summary>Builds what gun stands and rocket launchers have in common, both those of players and those of maps.</summary>
internal static class TurretKit
{
    /// <param name="turret">The object to which the parts are added.</param>
    /// <param name="kind">The kind of equipment, which names its entry in the catalogue.</param>
    /// <param name="size">The size of the collision box, which stands on the ground.</param>
    /// <param name="health">The health at the start.</param>
    /// <param name="bar">
    /// The size, relative to the turret's base, of the bar that shows the time until the turret breaks down.
    /// </param>
    public static void Build(SceneObject turret, ArtefactType kind, Vector3 size, float health, float bar = 1.2f)
    {
        turret.Layer = GameLayers.Military;
        turret.Add(new Body { Mass = 400, IsKinematic = true });
        turret.Add(new BoxCollider { Centre = new Vector3(0, size.Y / 2, 0), Size = size, Corners = size.X / 4 });
        turret.Add(new NavigationObstacle { Centre = new Vector3(0, size.Y / 2, 0), Size = size });
        turret.Add(new RegMaterialEfect { material = MaterialEfect.Metal });
        turret.Add<NetObject>();
        turret.Add(new KvoNetworkTransform { transformSyncMode = TransformSyncMode.SyncTransform });
        turret.Add(new KvoNetworkTransformChild
        {
            syncRotationAxis = AxisSyncMode.AxisY,
            sendInterval = 0.1f,
            interpolateRotation = 0.2f,
        });
        turret.Add(new BehaviourTree { Asset = GameTrees.Turret });
        turret.Add(new Health
        {
            startingHealth = health,
            m_ExplosionPrefab = Blasts.EquipmentDeath,
            m_AudiorSourcer = AddVoice(turret, "HullSound"),
            takeDamageAudio = [BlastSounds.HullStruck],
            takeScratchAudio = [BlastSounds.HullPelted],
        });
        turret.Add(new Shooting { m_ShootingAudio = AddVoice(turret, "GunSound"), retreat = 0 });
        turret.Add(new AutoFire { m_minDifAngleToFire = 2 });
        turret.Add(new UIBarCanvas { m_PrefabBar = VehicleSigns.Time, m_SizeBar = bar });
        turret.Add(new artefactUnit { usualType = kind });
        turret.Add(new SideMark { m_Width = SideMark.k_Thin });
    }

    private static AudioSource AddVoice(SceneObject turret, string name) =>
        new SceneObject(name, turret).Add(new AudioSource { Group = GameMixer.InGameSounds });
}
