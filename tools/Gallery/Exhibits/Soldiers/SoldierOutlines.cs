using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Animation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// Soldiers of all armies as small as in a battle, from the front and from behind, on the ground colours of the four maps. The
/// armies should be easy to tell apart.
/// </summary>
public class SoldierOutlines : Exhibit
{
    private static readonly int[] Grounds = [0x8FBF5A, 0xE0A060, 0xEEF4FB, 0x5A5A74];

    public override string About => "all soldiers as small as in a battle, on four grounds, and as mere shapes";

    public override void Show()
    {
        Vehicles.PlaceStage(0xD8D2C0);
        for (var ground = 0; ground < Grounds.Length; ground++)
        {
            var middle = new Vector3(0, 0, (1.5f - ground) * 13);
            var field = new MeshBuilder().Vary(0.02f).Plain(Grounds[ground]).Box(default, new(84, 0.04f, 12.4f), 0);
            new SceneObject("Field") { Position = middle }.Add(new MeshRenderer
            {
                Mesh = field.Build("field"),
                CastsShadow = false,
            });
            for (var i = 0; i < SoldierModels.All.Count; i++)
            {
                Place(i, middle + new Vector3((i - 13.5f) * 2.9f, 0, 2.4f), 150, isShape: false);
                Place(i, middle + new Vector3((i - 13.5f) * 2.9f, 0, -3), -40, isShape: ground == 2);
            }
        }
        // Each pixel shows 5 centimetres.
        Vehicles.Look(42, Window.Height * 0.025f);
    }

    private static void Place(int number, Vector3 at, float turn, bool isShape)
    {
        var soldier = SoldierModels.All[number].Place(at, Rotations.FromEuler(0, turn, 0));
        if (number is not (>= 14 and <= 22))
            Armed.Give(soldier, HandWeapons.All[number % HandWeapons.All.Count]);
        soldier.Require<Animator>().Set("Speed_f", number % 3 * 0.3f);
        if (!isShape)
            return;
        foreach (var renderer in soldier.GetAllInTree<MeshRenderer>())
            renderer.Mesh = Outlines.Blackened(renderer.Mesh!);
    }
}
