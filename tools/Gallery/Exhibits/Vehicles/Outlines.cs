namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// All vehicles in a very small size, painted and as black shapes, from three sides. They should be easy to tell apart.
/// </summary>
public class Outlines : Exhibit
{
    private static readonly float[] Turns = [150, 60, -80];

    public override string About => "all vehicles as small as in a battle, and as mere shapes";

    public override void Show()
    {
        Vehicles.PlaceStage(0xD8D2C0);
        var models = Vehicles.Models;
        for (var i = 0; i < models.Count; i++)
        {
            for (var turn = 0; turn < Turns.Length * 2; turn++)
            {
                var at = new Vector3((i - (models.Count - 1) / 2f) * 6.4f, 0, (2.5f - turn) * 7.4f);
                var vehicle = models[i].Place(at, Rotations.FromEuler(0, Turns[turn % 3], 0));
                foreach (var renderer in vehicle.GetAllInTree<MeshRenderer>())
                {
                    if (turn < Turns.Length)
                        renderer.Paint = Color.FromRgb(0x4E8AD0);
                    else
                        renderer.Mesh = Blackened(renderer.Mesh!);
                }
            }
        }
        // Each pixel shows 10 centimetres.
        Vehicles.Look(42, Window.Height * 0.05f);
    }

    internal static Mesh Blackened(Mesh mesh)
    {
        var shape = mesh.Copy();
        Array.Fill(shape.Colours, new Color(0.04f, 0.04f, 0.04f, 0));
        return shape;
    }
}
