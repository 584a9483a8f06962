/*
 * Stages three moments of fights on the desert map for the menu. Each class hands the middle and
 * half height of its picture to LevelPicture, whose stage calls Act on its first frame, when
 * scenery and camera already exist. Places in Act are metres right and up from that middle, and
 * headings are degrees clockwise from the picture's upward direction.
 */
using Ironvale.Content.Aircraft;
using Ironvale.Content.Effects;
using Ironvale.Content.Equipment;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Models;

namespace Ironvale.Gallery.Exhibits;

/// <summary>A picture of a battle on the desert map Copper Gulch.</summary>
public abstract class CopperGulchPicture(float x, float z, float halfHeight)
    : LevelPicture(new CopperGulch(), TerrainDust.Sand, x, z, halfHeight);

public sealed class PictureRunawayOre() : CopperGulchPicture(9, 32, 9.5f)
{
    protected override void Act()
    {
        Burn(Drive(OreLorry.Model, 5, 0, 84, Enemy, speed: 8));
        Fire(Drive(Rhino.Model, -8, -1.5f, 84, Own, speed: 8));
        Play(Blasts.BigMissileBlast, On(7, 4), 0.2f);
    }
}

public sealed class PictureDryWells() : CopperGulchPicture(28, -27, 11)
{
    protected override void Act()
    {
        var own = Drive(Rhino.Model, -7, -8, 45, Own);
        Fire(own);
        var carrier = CrateCarrier.Template.Original;
        Put(SupplyCrate.Wanted, 0, 1, 20, height: 3);
        // Only the meshes are copied. Each part's local Y is added to 3, so the parts keep their
        // heights relative to each other, while all stand at the same spot.
        foreach (var part in carrier.GetAllInTree<MeshRenderer>(includeInactive: true))
            Put(part.Mesh!, 0, 1, 0, height: 3 + part.Object.LocalPosition.Y);
        Put(TransportHelicopter.Model, 13, 4, 250, height: 7);
        Destroy(Drive(Boar.Model, 8, 4, 230, Enemy, speed: 0));
    }
}

public sealed class PictureDepotNine() : CopperGulchPicture(-31, 8, 10)
{
    protected override void Act()
    {
        Fire(Drive(Beaver.Model, 0, 2, 110, Own));
        Put(GunStand.Model, -4, -3, 200, Own);
        // The blast is fixed at the Boar's final place. It starts 0.25 seconds early, when the
        // Boar, at 5 metres per second, is still 1.25 metres short of it.
        Destroy(Drive(Boar.Model, 9, -2, 290, Enemy));
        Fire(Drive(Badger.Model, 0, -9, 350, Enemy), 0.08f);
        Soldier(0, 6, -7, 320);
        Soldier(2, 8, -8, 320);
    }
}
