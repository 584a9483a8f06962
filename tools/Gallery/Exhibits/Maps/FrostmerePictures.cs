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

public sealed class PictureRadioSilence() : FrostmerePicture(33, 2.6f, 10)
{
    protected override void Act()
    {
        Break((-14, -3), (-11, 3));
        Put(LogHouses.Hut, 2.5f, 9, 170);
        Put(FrostThings.Mast, 7.5f, 5, 0, scale: 0.8f);
        Put(FrostThings.DishPost, -4, 8, 0);
        var dish = Put(FrostThings.Dish, -4, 8, 200, height: 3);
        dish.Rotation *= Rotations.FromEuler(-35, 0, 0);
        var own = Drive(Rhino.Model, -3, -5, 60, Own);
        Fire(own);
        Destroy(Put(RocketLauncher.Model, 11.5f, 3, 235, Enemy));
        var other = Put(RocketLauncher.Model, 13, -5, 280, Enemy);
        Shoot(other.Position + 1.5f * Vector3.UnitY, own.Position, arc: 1.5f);
    }
}

public sealed class PictureWhiteWolf() : FrostmerePicture(2, -41, 10)
{
    protected override void Act()
    {
        var own = Drive(Rhino.Model, -8, -5, 70, Own, aim: -20);
        Fire(own);
        var wolf = Put(AttackHelicopter.WhiteModel, 5, -1, 240, height: 5);
        Play(Blasts.ShellOnMetal, wolf.Position + new Vector3(0, 0.5f, 0), 0.15f);
        Shoot(wolf.Position - 0.5f * Vector3.UnitY, own.Position + new Vector3(3, 0, 3), arc: 0);
        Play(Blasts.MissileBlast, On(-4, -9), 0.2f);
        Soldier(0, 1, -9, 290);
        Soldier(2, 3, -10, 300, HandWeapons.RocketLauncher);
    }
}
