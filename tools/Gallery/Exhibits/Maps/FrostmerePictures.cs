using Ironvale.Content.Aircraft;
using Ironvale.Content.Effects;
using Ironvale.Content.Equipment;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Models;
using Ironvale.Content.Weapons;

namespace Ironvale.Gallery.Exhibits;

/// <summary>A moment on the snow or the ice of Frostmere.</summary>
public abstract class FrostmerePicture(float x, float z, float halfHeight)
    : LevelPicture(new Frostmere(), TerrainDust.Snow, x, z, halfHeight)
{
    protected void Break(params ReadOnlySpan<(float Right, float Up)> places)
    {
        foreach (var (right, up) in places)
            IceSheet.At(On(right, up))?.Show(0);
    }
}

public sealed class PictureThinIce() : FrostmerePicture(-17, 2, 10)
{
    protected override void Act()
    {
        Break((12, -3), (16, 3));
        Drive(Lorry.Model, -9, 1, 5, Color.White);
        Fire(Drive(Rhino.Model, 0, -6, 42, Own));
        Destroy(Drive(Boar.Model, 8, 6, 235, Enemy, speed: 0));
        Play(Blasts.Splash, On(13, -1), 0.35f);
        Soldier(0, 4, 12, 215);
        Soldier(2, 6, 11, 215);
    }
}

public sealed class PictureRadioSilence() : FrostmerePicture(32, 4.2f, 8.6f)
{
    protected override void Act()
    {
        // The lower edge of the picture would cut the steamer off.
        Scenes.FindAll<MeshRenderer>().Find(static one => one.Mesh == FrostThings.Steamer.Looks[0])!.Object.Active = false;
        Break((-13, -4.5f));
        Put(LogHouses.Hut, 0, 5, 165);
        Put(FrostThings.Mast, 5.2f, 1.6f, 0, scale: 0.72f);
        Put(FrostThings.DishPost, -4.6f, 3.9f, 0);
        var dish = Put(FrostThings.Dish, -4.6f, 3.9f, 200, height: 3);
        dish.Rotation *= Rotations.FromEuler(-35, 0, 0);
        var own = Drive(Rhino.Model, -3.5f, -6.2f, 25, Own, aim: 42);
        Fire(own);
        Destroy(Put(RocketLauncher.Model, 9.5f, 0.6f, 235, Enemy), 0.45f);
        var other = Put(RocketLauncher.Model, 11.5f, -7, 280, Enemy);
        Launch(other.Position + 1.5f * Vector3.UnitY, own.Position + Vector3.UnitY, arc: 1);
    }
}

public sealed class PictureWhiteWolf() : FrostmerePicture(3, -36, 9)
{
    protected override void Act()
    {
        var own = Drive(Rhino.Model, -7, -6, 75, Own, aim: -25);
        Fire(own);
        // The white helicopter stands out from the ice.
        var wolf = Put(AttackHelicopter.WhiteModel, 3.5f, 3, 235, height: 4);
        Burn(wolf, 0.5f);
        Play(Blasts.MissileBlast, wolf.Position + new Vector3(0, 0.5f, 0), 0.15f);
        Launch(wolf.Position - 0.5f * Vector3.UnitY, own.Position + new Vector3(3, 0, 3));
        Play(Blasts.BigMissileBlast, On(-3, -9.5f), 0.2f);
        Soldier(0, 4, -6, 285);
        Soldier(2, 6, -7.5f, 290, HandWeapons.RocketLauncher);
        Soldier(3, 7.5f, -5, 280);
    }
}
