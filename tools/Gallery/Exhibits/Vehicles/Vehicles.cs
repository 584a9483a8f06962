/*
 * Lines up the catalogue's vehicle models in a grid, two copies of each, under a camera fitted to
 * that grid. Show calls PlaceStage before it reads Models, because the list comes from the
 * catalogue loaded there. Place then dresses each copy from a single paint number, so neighbours
 * differ without any random choice. Look comes last, as its height depends on the row count.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content.Catalogue;
using Ironvale.Foundation;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Every vehicle model, from the front and from the back.</summary>
public class Vehicles : Exhibit
{
    private const int Columns = 3;

    private static readonly int[] Paints = [0x4E8AD0, 0xDE5B44, 0xE8B23A, 0x6F9A4E];

    public override string About => "every vehicle model of the game, new ones and painted ones that have seen some fights";

    /// <summary>The models in the order of the catalogue.</summary>
    internal static List<Template> Models => [.. Enumerable.Range(0, TankLibrary.GetNumberOfDefinitions())
        .Select(static i => TankLibrary.GetTankDataForIndex(i).displayPrefab).OfType<Template>()];

    public override void Show()
    {
        PlaceStage(0x9DB07A);
        var models = Models;
        // Rounds up, so seven models take (7 + 2) / 3 = 3 rows.
        var rows = (models.Count + Columns - 1) / Columns;
        for (var i = 0; i < models.Count; i++)
        {
            // Centres the grid on the origin: columns stand at -13, 0 and 13, and of three rows
            // the first is at z 8.6 and the last at -8.6.
            var at = new Vector3((i % Columns - (Columns - 1) / 2f) * 13, 0, ((rows - 1) / 2f - i / Columns) * 8.6f);
            Place(models[i], at + new Vector3(-3, 0, 0), 150, i);
            Place(models[i], at + new Vector3(3, 0, 0), -30, i + 1);
        }
        // The larger need wins: at 1600 by 900, three rows ask for 9.6 and the columns for 19.8 *
        // 900 / 1600, about 11.1.
        Look(42, MathF.Max(3 * rows + 0.6f, Columns * 6.6f * Window.Height / Window.Width));
    }

    /// <summary>Places bare ground, and loads the catalogue.</summary>
    internal static void PlaceStage(int colour)
    {
        var ground = new MeshBuilder().Vary(0.02f)
            .Ground(new HeightField(400, 400, 4, (_, _) => 0), (_, _) => Color.FromRgb(colour));
        new SceneObject("Ground").Add(new MeshRenderer { Mesh = ground.Build("ground"), Material = Material.Ground });
        GameLayers.Define();
        var services = new SceneObject("Services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
    }

    /// <summary>
    /// Adds a camera that looks down by an angle in degrees. Half the height of its picture is given in metres.
    /// </summary>
    internal static void Look(float down, float halfHeight, float turn = 0)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = halfHeight;
        camera.Background = Color.FromRgb(0x2B3648);
        var rotation = Rotations.FromEuler(down, turn, 0);
        // Turning the position by the camera's own rotation swings it round the origin, so the
        // origin stays in view at any angle.
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 0.6f, -90), rotation), rotation);
    }

    private static void Place(Template model, Vector3 at, float turn, int paint)
    {
        var vehicle = model.Place(at, Rotations.FromEuler(0, turn, 0));
        var look = vehicle.Require<LandVehicleRender>();
        look.m_Turrent?.LocalRotation = Rotations.FromEuler(0, 25, 0);
        look.leaderFlag?.Active = paint % 5 == 4;
        foreach (var renderer in vehicle.GetAllInTree<MeshRenderer>())
            renderer.Paint = Color.FromRgb(Paints[paint % Paints.Length]);
        var surface = vehicle.Require<ApplyDecal>();
        // The number runs from 1 to 18: paint 4 gives 1 + 20 % 18 = 3.
        surface.applyDecal($"Patent-{1 + paint * 5 % 18};{(paint % 2 == 0 ? "Brazil;Lightning" : "France;Star")}");
        // The sign of the turn also picks the finish: a copy with a positive turn gets no skin and
        // no durability call.
        if (turn > 0)
            return;
        // The index reaches 7, so the first family must hold at least eight items.
        surface.applySkinComo(UpgradeLibrary.skinList.familyList[0].m_itemList[paint % 8].itemName);
        surface.durability(60);
    }
}
