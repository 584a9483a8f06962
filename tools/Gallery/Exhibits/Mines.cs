/*
 * Lays out five strips of ground one behind another, each with a row of mines marked as the
 * enemy's and one vehicle to compare sizes with, then points the camera at them all.
 */
using Ironvale.Content.Mines;
using Ironvale.UI.Hud;

namespace Ironvale.Gallery.Exhibits;

/// <summary>All kinds of mines on the grounds of the maps.</summary>
public class Mines : Exhibit
{
    private static readonly int[] Grounds = [0x8FBF5A, 0xD8BC88, 0xE0A060, 0xEEF4FB, 0x5A5A74];

    private static readonly Template[] Kinds =
    [
        MineTemplates.TankMine, MineTemplates.MineMagnetic, MineTemplates.MineSeek, MineTemplates.MineProximity,
    ];

    public override string About => "an enemy's mines as small as in a battle, on five grounds";

    public override void Show()
    {
        Vehicles.PlaceStage(0xD8D2C0);
        for (var ground = 0; ground < Grounds.Length; ground++)
        {
            // The middles lie at z 14, 7, 0, -7 and -14. A strip is 6.6 deep, so a gap of 0.4
            // stays between neighbours.
            var middle = new Vector3(0, 0, (2 - ground) * 7);
            var field = new MeshBuilder().Vary(0.02f).Plain(Grounds[ground]).Box(default, new(60, 0.04f, 6.6f), 0);
            new SceneObject("Field") { Position = middle }.Add(new MeshRenderer
            {
                Mesh = field.Build("field"),
                CastsShadow = false,
            });
            // The mines stand at x -14, -7, 0 and 7, which leaves 14 for the vehicle. The height
            // 0.02 is the top of the field's box.
            for (var i = 0; i < Kinds.Length; i++)
                Kinds[i].Place(middle + new Vector3((i - 2) * 7, 0.02f, 0)).Require<SideMark>().Given = Side.Enemy;
            Vehicles.Models[0].Place(middle + new Vector3(14, 0.02f, 0));
        }
        Vehicles.Look(46, 14);
    }
}
