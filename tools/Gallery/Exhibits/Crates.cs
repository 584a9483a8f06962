/*
 * Runs the supply drop in a small scene built by hand. Show creates the pools, the inventory and a
 * hosted session first, then the ground, and starts the spawner once these exist. From then on the
 * spawner brings crates down, while Breaker looks through the crates in each frame and bursts
 * those that have landed.
 */
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Foundation;
using Ironvale.Gallery.Exhibits.Diorama;
using Ironvale.Net;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Supply crates come down one after the other. Every three seconds, those on the ground burst.</summary>
public class Crates : Exhibit
{
    public override string About => "supply crates that fall from the sky and burst";

    public override float SecondsBeforePicture => 9;

    public override void Show()
    {
        GameLayers.Define();
        new SceneObject(Util.k_Pool).Add<Pool>();
        new SceneObject(DecalPool.k_Pool).Add<Pool>();
        new SceneObject("Events").Add<TimeEventManager>();
        // The default inventory is filled with the weapon entries read here.
        new SceneObject("Inventory").Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        new SceneObject("Session").Add(new NetSession { IsOpenToOthers = false }).StartHost();
        var land = new HeightField(40, 30, 1, (_, _) => 0);
        var ground = new SceneObject("Ground") { Layer = GameLayers.Ground };
        // The box is 2 high with its centre at -1, so its top lies at height 0, level with the
        // flat land that is drawn. It is also wider than that land, 60 against 40 by 30.
        ground.Add(new BoxCollider { Centre = new Vector3(0, -1, 0), Size = new Vector3(60, 2, 60) });
        ground.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Vary(0.04f).Ground(land, (_, _) => Color.FromRgb(0x86B85E)).Build("ground"),
            Material = Material.Ground,
        });
        ToyTank.Place(land, 5, -3.2f, 120, 20, Color.FromRgb(0x4E8AD0));
        var spawner = new SceneObject("Crates").Add(Supplies.Spawner());
        // Interval and radius are set before ActivateSpawner, so they hold from the first drop.
        spawner.m_dropInterval = 1.7f;
        spawner.m_dropRadius = 6;
        spawner.ActivateSpawner();
        new SceneObject("Breaker").Add<Breaker>();

        var rotation = Rotations.FromEuler(42, 20, 0);
        var camera = new SceneObject("Camera")
            .Add(new Camera { HalfHeight = 6.5f, Background = Color.FromRgb(0xECE2D0), ShowsGroundMarks = true });
        // The offset is turned along with the camera, so -30 moves it straight back along its own
        // view and 2.5 moves it up in the picture.
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 2.5f, -30), rotation), rotation);
    }

    /// <summary>Breaks all crates on the ground every three seconds.</summary>
    private sealed class Breaker : Component
    {
        protected override void OnFrame()
        {
            foreach (var crate in Scenes.FindAll<PeakupCrate>())
            {
                // The remainder is below 0.02 only at the start of each three-second span: 6.01
                // gives 0.01 and passes, 6.5 gives 0.5 and does not. The height test spares crates
                // still in the air. The force starts beside and above the crate's position, so it
                // pushes to one side.
                if (!crate.hasUsed && crate.Position.Y < 0.05f && Clock.GameTime % 3 < 0.02)
                    crate.AddExplosionForce(9000, crate.Position + new Vector3(0.4f, 0.3f, 0.2f), 4);
            }
        }
    }
}
