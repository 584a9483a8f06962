/*
 * Lines up the vehicle models in rows of five, nearly side-on, each with a paint from a repeating
 * list and its own numbered badge, and then fits the camera to the grid.
 */
using Ironvale.Combat.Rendering;

namespace Ironvale.Gallery.Exhibits;

/// <summary>All vehicles from the side, large, as if they drove past.</summary>
public class Parade : Exhibit
{
    private const int Columns = 5;

    private static readonly int[] Paints = [0x4E8AD0, 0xDE5B44, 0xE8B23A, 0x6F9A4E, 0x8E74C4, 0xE08A3C, 0x3FA79A];

    public override string About => "the whole fleet from the side";

    public override void Show()
    {
        Vehicles.PlaceStage(0xA9B98A);
        var models = Vehicles.Models;
        var rows = (models.Count + Columns - 1) / Columns;
        for (var i = 0; i < models.Count; i++)
        {
            var at = new Vector3((i % Columns - (Columns - 1) / 2f) * 7.2f, 0, ((rows - 1) / 2f - i / Columns) * 8.4f);
            var vehicle = models[i].Place(at, Rotations.FromEuler(0, 104, 0));
            foreach (var renderer in vehicle.GetAllInTree<MeshRenderer>())
                renderer.Paint = Color.FromRgb(Paints[i % Paints.Length]);
            vehicle.Require<ApplyDecal>().applyDecal($"Patent-{i + 1};Star;France");
        }
        // The view must hold the grid's width and its rows, so the larger need wins. In a 16:9
        // window the width asks for about 10.4, while three rows ask for only 6.3.
        Vehicles.Look(26, MathF.Max(18.5f * Window.Height / Window.Width, rows * 2.1f));
    }
}
