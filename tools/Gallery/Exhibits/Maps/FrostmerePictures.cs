/*
 * Stages three moments of fights on snow and ice for the menu. Two pictures use the real map
 * through FrostmerePicture; PictureRadioSilence derives from LevelPicture directly, because it
 * brings its own land, FrozenBay. Act runs after the scenery is built, which matters here: ice
 * sheets are looked up and things are set on the ground by probing what is there.
 */
using Ironvale.Content.Aircraft;
using Ironvale.Content.Effects;
using Ironvale.Content.Equipment;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Models;
using Ironvale.Content.Weapons;

namespace Ironvale.Gallery.Exhibits;

/// <summary>The base of pictures on the map Frostmere. Each shows a moment of a level on snow or ice.</summary>
public abstract class FrostmerePicture(float x, float z, float halfHeight)
    : LevelPicture(new Frostmere(), TerrainDust.Snow, x, z, halfHeight)
{
    /// <summary>
    /// Looks up the ice sheet at each place of the picture; a place where none is found is passed
    /// over.
    /// </summary>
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
        // The splash below, at (13, -1), lies between these two broken places.
        Break((12, -3), (16, 3));
        Drive(Lorry.Model, -9, 1, 5, Color.White);
        Fire(Drive(Rhino.Model, 0, -6, 42, Own));
        Destroy(Drive(Boar.Model, 8, 6, 235, Enemy, speed: 0));
        Play(Blasts.Splash, On(13, -1), 0.35f);
        Soldier(0, 4, 12, 215);
        Soldier(2, 6, 11, 215);
    }
}

/// <summary>
/// The middle is (0, 0) because the bay is built around the origin. It gets the camera's Turn, so
/// that its own x and z run along the picture's edges.
/// </summary>
public sealed class PictureRadioSilence() : LevelPicture(new FrozenBay(Turn), TerrainDust.Snow, 0, 0, 11.8f)
{
    private static readonly (float Right, float Up, float Scale)[] Firs =
    [
        (11, 9, 1), (13.5f, 7, 1.1f), (15.5f, 10, 1), (18, 7.5f, 1.15f), (20, 10.5f, 1), (16.5f, 4.5f, 0.8f), (-17, 11, 1),
        (-19.5f, 10, 0.9f), (-14.5f, 12, 0.8f),
    ];

    protected override void Act()
    {
        Put(LogHouses.Cabin, -0.8f, 7.4f, 112);
        Lit.AddLamp(new SceneObject("Windows") { Position = On(-1.6f, 3.4f) }, new(0, 1.8f, 0), 7, 0.8f);
        Put(FrostThings.Mast, 5, 1.5f, 20, scale: 1.02f);
        Put(FrostThings.DishPost, -5.2f, 2.6f, 0);
        var dish = Put(FrostThings.Dish, -5.2f, 2.6f, 222, height: 2.8f, scale: 1.15f);
        // Multiplied on the right, the tilt turns the dish about its own sideways axis and leaves
        // its heading of 222 degrees as it is.
        dish.Rotation *= Rotations.FromEuler(-42, 0, 0);
        // The index picks the looks in rotation and turns each fir 50 degrees further than the
        // last, so that repeated looks are less obvious.
        foreach (var (i, (right, up, scale)) in Firs.Index())
            Put(FrostPlants.Firs.Looks[i % FrostPlants.Firs.Looks.Length], right, up, i * 50, scale);
        Put(FrostThings.Steamer, 14, -12.2f, 290, scale: 0.95f);
        var own = Drive(Rhino.Model, -0.5f, -9.4f, 52, Own, aim: 4);
        // The flash still fits the enlarged gun, because Fire reads the muzzle's position only
        // when its cue runs.
        own.LocalScale = new Vector3(1.2f);
        Fire(own, 0.03f);
        var launcher = Put(RocketLauncher.Model, 11.5f, 0.8f, 235, Enemy);
        launcher.LocalScale = new Vector3(1.35f);
        // This offset is along the map's axes, not the picture's, which are turned by 34 degrees
        // against them.
        Play(Blasts.FuelBlast, launcher.Position + new Vector3(0.9f, 1.5f, 1.2f), 0.14f);
        Burn(launcher, 1.6f);
    }
}

public sealed class PictureWhiteWolf() : FrostmerePicture(3, -36, 9)
{
    protected override void Act()
    {
        var own = Drive(Rhino.Model, -7, -6, 75, Own, aim: -25);
        Fire(own);
        var wolf = Put(AttackHelicopter.WhiteModel, 3.5f, 3, 235, height: 4);
        Burn(wolf, 0.5f);
        Play(Blasts.MissileBlast, wolf.Position + new Vector3(0, 0.5f, 0), 0.15f);
        // The rocket has covered 0.7 of its way at the picture. It aims 3 metres aside in x and z
        // from the tank's final place, not at the tank itself.
        Launch(wolf.Position - 0.5f * Vector3.UnitY, own.Position + new Vector3(3, 0, 3));
        Play(Blasts.BigMissileBlast, On(-3, -9.5f), 0.2f);
        Soldier(0, 4, -6, 285);
        Soldier(2, 6, -7.5f, 290, HandWeapons.RocketLauncher);
        Soldier(3, 7.5f, -5, 280);
    }
}
