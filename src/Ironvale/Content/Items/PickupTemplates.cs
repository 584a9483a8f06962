using Ironvale.Combat.Items;
using Ironvale.Content.Panels;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Items;

/// <summary>
/// Things that vehicles pick up by driving over them. The behaviour of each kind derives from <see cref="PeakupObject"/>.
/// </summary>
public static class PickupTemplates
{
    public static readonly Template Ammunition = new("PeakupAmmoBox", static item =>
        Build<PeakupAmmoBox>(item, ItemSounds.Ammo, AmmoBox.Model).m_RestoreArtefactType =
            [ArtefactType.TankMine, ArtefactType.MineMagnetic, ArtefactType.MineSeek, ArtefactType.MineProximity]) { LivesOnce = true };

    public static readonly Template Shield = new("PeakupShield", static item =>
        Build<PeakupShield>(item, ItemSounds.Shield, ShieldEmblem.Model)) { LivesOnce = true };

    /// <summary>
    /// A piece of equipment of any kind. Code that places it must set the kind, which also decides the model. Only tests place
    /// this template.
    /// </summary>
    public static readonly Template Artefact = new("PeakupArtefact", static item =>
        Build<PeakupArtefact>(item, ItemSounds.Artefact, null)) { LivesOnce = true };

    public static readonly Template GunStand = Holding(ArtefactType.MgStand);
    public static readonly Template Launcher = Holding(ArtefactType.TurretMissile);
    public static readonly Template Drone = Holding(ArtefactType.Drone);

    private static Template Holding(ArtefactType kind) => new($"Peakup{kind}", item =>
    {
        var artefact = Build<PeakupArtefact>(item, ItemSounds.Artefact, null);
        artefact.usualType = kind;
        artefact.m_Sign = MomentSigns.Placed;
    }) { LivesOnce = true };

    private static T Build<T>(SceneObject item, AudioClip sound, Template? look) where T : PeakupObject, new()
    {
        item.Layer = Layers.Number("Powerups");
        // The item stays where it was placed.
        item.Add(new Body { UsesGravity = false, Frozen = Freeze.All });
        item.Add(new SphereCollider { Centre = new(0, 0.8f, 0), Radius = 1.5f, IsTrigger = true });
        item.Add<NetObject>();
        return item.Add(new T
        {
            m_Audio = item.Add(new AudioSource { Group = GameMixer.InGameSounds }),
            m_Clip = sound,
            m_PrefabRender = look,
            m_Mask = 1 << GameLayers.Players | 1 << GameLayers.Vehicles,
        });
    }
}
