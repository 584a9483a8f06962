/*
 * Places the soldiers' models in rows of ten, in the order of their index.
 */
using Ironvale.Content.Soldiers;

namespace Ironvale.Gallery.Exhibits;

/// <summary>All soldiers' models, in the order of their numbers.</summary>
public class SoldierParade : Exhibit
{
    private const int Columns = 10;

    public override string About => "all soldiers, large";

    public override void Show()
    {
        Vehicles.PlaceStage(0xB9B2A4);
        for (var i = 0; i < SoldierModels.All.Count; i++)
        {
            // Whole division gives the row: model 12 is third in the second row, at x = -3.75 and
            // z = 0.
            var at = new Vector3((i % Columns - (Columns - 1) / 2f) * 1.5f, 0, (1 - i / Columns) * 3.4f);
            SoldierModels.All[i].Place(at, Rotations.FromEuler(0, 155 + i % 3 * 15, 0));
        }
        Vehicles.Look(30, 4.6f);
    }
}
