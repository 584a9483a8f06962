/*
 * Places one tank for each rank badge, in rows of six, and lets paints, flags and pictures repeat
 * beside the badges. Show places the catalogue before it reads the names of paints and decals from
 * UpgradeLibrary. OfKind picks the decals by kind, and the tanks beyond the first round of paints
 * show growing wear.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Models;
using Ironvale.Foundation;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Tanks with every paint, every sticker, the badges of all ranks, and more and more wear.</summary>
public class VehicleLook : Exhibit
{
    private const int Columns = 6;

    public override string About => "paints, stickers, badges and wear";

    public override void Show()
    {
        GameLayers.Define();
        var services = new SceneObject("Services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        new SceneObject("Ground").Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Vary(0.02f)
                .Ground(new HeightField(100, 100, 4, (_, _) => 0), (_, _) => Color.FromRgb(0x8C9AA8))
                .Build("ground"),
            Material = Material.Ground,
        });
        // The extra entry in front moves the catalogue's paints up by one, so its first paint is
        // at index 1.
        string[] paints = ["", .. UpgradeLibrary.skinList.familyList[0].m_itemList.Select(static paint => paint.itemName)];
        var flags = OfKind(DecalType.Flag);
        var pictures = OfKind(DecalType.Grafit | DecalType.ColorGrafit);
        for (var i = 0; i < RankBadges.All.Length; i++)
        {
            // The rows lie at z = 5, -1 and -7, each 6 nearer to the camera than the last.
            var at = new Vector3((i % Columns - (Columns - 1) / 2f) * 4.6f, 0, (1 - i / Columns) * 6 - 1);
            var tank = Badger.Model.Place(at, Rotations.FromEuler(0, 195, 0));
            foreach (var renderer in tank.GetAllInTree<MeshRenderer>())
                renderer.Paint = Color.FromRgb(0x7E9A5B);
            var surface = tank.Require<ApplyDecal>();
            // Flags and pictures start again when their list ends, so each list needs at least one
            // entry. Badges count from 1, hence i + 1.
            surface.applyDecal(
                $"{flags[i % flags.Count]};{pictures[i % pictures.Count]};{UpgradeLibrary.GetPatentDecalName(i + 1)}");
            surface.applySkinComo(paints[i % paints.Length]);
            // Wear begins only after each entry in paints has been used once: the first tank of
            // the second round still has 100, the next ones 88 and 76.
            surface.durability(i < paints.Length ? 100 : 100 - (i - paints.Length) * 12);
        }
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = 8.2f;
        camera.Background = Color.FromRgb(0x2B3648);
        var rotation = Rotations.FromEuler(42, 0, 0);
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 0, -60), rotation), rotation);
    }

    /// <summary>
    /// Keeps an item if it shares at least one flag with kinds, so a combined value such as Grafit
    /// | ColorGrafit collects both, in catalogue order.
    /// </summary>
    private static List<string> OfKind(DecalType kinds) =>
        [.. UpgradeLibrary.DecalList.familyList[0].m_itemList
            .Where(item => (item.decalType & kinds) != 0)
            .Select(static item => item.itemName)];
}
