/*
 * Shows each land vehicle of the game twice, side by side, in a grid of three columns. Show places
 * the catalogue, picks the templates that carry a LandVehicleRender, and sizes the grid and the
 * camera by their number. Place sets up one copy with paint and decals; the sign of its turn
 * decides whether camouflage and wear are added.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content;
using Ironvale.Content.Catalogue;
using Ironvale.Foundation;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Every vehicle model, from the front and from the back, as large as one sees it in a menu and in a battle.</summary>
public class Vehicles : Exhibit
{
    private static readonly int[] Paints = [0x4E8AD0, 0xDE5B44, 0xE8B23A, 0x6F9A4E];

    public override string About => "every vehicle model of the game, new ones and painted ones that have seen some fights";

    public override void Show()
    {
        var ground = new MeshBuilder().Vary(0.02f).Ground(new HeightField(400, 400, 4, (_, _) => 0), (_, _) => Color.FromRgb(0x9DB07A));
        new SceneObject("Ground").Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.Material) = (ground.Build("ground"), Material.Ground));
        GameLayers.Define();
        var services = new SceneObject("Services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        var models = GameTemplates.All.Where(static template => template.Original.Get<LandVehicleRender>() is not null).ToList();
        // Rounds up, so that 7 models make 3 rows.
        var rows = (models.Count + 2) / 3;
        for (var i = 0; i < models.Count; i++)
        {
            // Centres the grid: with three columns x is -11, 0 or 11, and with three rows z is 9,
            // 0 or -9. With fewer than three models the single row is centred by their count.
            var corner = new Vector3(i % 3 * 11 - (Math.Min(models.Count, 3) - 1) * 5.5f, 0, (rows - 1) * 4.5f - i / 3 * 9);
            Place(models[i], corner + new Vector3(-2.4f, 0, 0), 150, i);
            // The second copy is turned by 180 degrees and takes the next paint number, so the
            // pair differs in colour.
            Place(models[i], corner + new Vector3(2.4f, 0, 0), -30, i + 1);
        }
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.HalfHeight, camera.Background) = (1 + 3.2f * rows, Color.FromRgb(0x2B3648));
        var rotation = Rotations.FromEuler(42, 0, 0);
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 0.6f, -60), rotation), rotation);
    }

    private static void Place(Template model, Vector3 at, float turn, int paint)
    {
        var vehicle = model.Place(at, Rotations.FromEuler(0, turn, 0));
        var look = vehicle.Require<LandVehicleRender>();
        look.m_Turrent?.LocalRotation = Rotations.FromEuler(0, 25, 0);
        look.leaderFlag?.Active = paint % 2 == 0;
        foreach (var renderer in vehicle.GetAllInTree<MeshRenderer>())
            renderer.Paint = Color.FromRgb(Paints[paint % Paints.Length]);
        var surface = vehicle.Require<ApplyDecal>();
        // The badge number stays within 1 to 18: paint 4 gives 20 % 18 + 1 = 3. Semicolons
        // separate the names.
        surface.applyDecal($"Patent-{1 + paint * 5 % 18};{(paint % 2 == 0 ? "Brazil;Lightning" : "France;Star")}");
        // A positive turn marks the new copy, which ends here without camouflage or wear.
        if (turn > 0)
            return;
        surface.applySkinComo(UpgradeLibrary.skinList.familyList[0].m_itemList[paint % 8].itemName);
        surface.durability(60);
    }
}
