/*
 * Builds pick-ups by copying the meshes of the real equipment at a reduced size. Make adds the
 * render component to the item and lets ItemStand create the ring and the floating body, then
 * fills that body through a callback. The copies take meshes, materials and paint but no behaviour
 * from the source template.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Equipment;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items;

/// <summary>The models of equipment that lies on a map to be picked up. They are small copies of the real equipment.</summary>
public static class EquipmentItems
{
    private static readonly Color Ring = Color.FromRgb(0x9BE07A);

    public static readonly Template GunStandItem = Make<BaseRender>("MgStandItem", GunStand.Model, 0.75f);
    public static readonly Template LauncherItem = Make<BaseRender>("TurretMissileItem", RocketLauncher.Model, 0.6f);
    public static readonly Template TwinLauncherItem = Make<BaseRender>("TurretMissile2Item", RocketLauncher.TwinModel, 0.6f);

    public static readonly Template ScoutItem = Make<DroneBoxRender>("droneInitialItem", Drones.ScoutModel, 0.7f);
    public static readonly Template BattleDroneItem = Make<DroneBoxRender>("DroneItem", Drones.BattleModel, 0.65f);
    public static readonly Template FastDroneItem = Make<DroneBoxRender>("droneFastItem", Drones.FastModel, 0.7f);
    public static readonly Template MissileDroneItem = Make<DroneBoxRender>("DroneMissileItem", Drones.MissileModel, 0.65f);
    public static readonly Template CollectorItem = Make<DroneBoxRender>("DroneCollectorItem", Drones.CollectorModel, 0.7f);

    /// <summary>
    /// The constraint lets guns use BaseRender itself and drones a type derived from it.
    /// </summary>
    private static Template Make<TRender>(string name, Template look, float scale)
        where TRender : BaseRender, new() => new(name, item =>
    {
        item.Add<TRender>();
        ItemStand.Build(item, Ring, body =>
        {
            foreach (var part in look.Original.GetAllInTree<MeshRenderer>(includeInactive: true))
            {
                // Offsets shrink by the same factor as the meshes, so the parts stay joined: at
                // scale 0.6, a part 1 m up moves to 0.6 m. Copies hang directly below the body,
                // whatever the depth of the source tree.
                new SceneObject(part.Name, body)
                {
                    LocalPosition = part.Position * scale,
                    LocalRotation = part.Rotation,
                    LocalScale = new Vector3(scale),
                }.Add(new MeshRenderer { Mesh = part.Mesh, Material = part.Material, Paint = part.Paint });
            }
        });
    });
}
