/*
 * Stages three moments of fights on the map Lantern Bay for the menu, with grass dust under the
 * vehicles. Each Act places vehicles and soldiers by metres from the middle of its picture;
 * LevelPicture moves the vehicles there and plays each flash and blast shortly before the picture
 * is due.
 */
using Ironvale.Content.Effects;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Content.Models;
using Ironvale.Content.Weapons;

namespace Ironvale.Gallery.Exhibits;

/// <summary>The base of the pictures of the campaign's levels on the map Lantern Bay. Each shows a moment of its level.</summary>
public abstract class LanternBayPicture(float x, float z, float halfHeight)
    : LevelPicture(new LanternBay(), TerrainDust.Grass, x, z, halfHeight);

public sealed class PictureFirstLight() : LanternBayPicture(-38, 43, 11)
{
    protected override void Act()
    {
        Fire(Drive(Badger.Model, 7, 4, 268, Own));
        Destroy(Drive(Badger.Model, -3, 3, 100, Enemy, speed: 0));
        Fire(Drive(Badger.Model, 1, -7, 30, Enemy, aim: 20, speed: 1.2f), 0.07f);
        Play(Blasts.ShellInGround, On(8, 0.5f), 0.2f);
    }
}

public sealed class PictureHarvestRoad() : LanternBayPicture(37, 31, 10)
{
    protected override void Act()
    {
        Fire(Drive(Badger.Model, -8, -8, 50, Own));
        // Five soldiers stand from -4 to 4.8 in two staggered rows, each turned 5 degrees further.
        // The fifth has the look of the first.
        for (var i = 0; i < 5; i++)
            Soldier(i % 4, -4 + i * 2.2f, -1.5f + i % 2 * 1.5f, 215 + i * 5);
        Play(Blasts.BigMissileBlast, On(-0.5f, -2.5f), 0.2f);
        Fire(Drive(Badger.Model, 9, -2, 245, Enemy, speed: 0), 0.08f);
    }
}

public sealed class PictureFerryman() : LanternBayPicture(-23, -24, 10)
{
    protected override void Act()
    {
        Fire(Drive(Rhino.Model, 9.5f, 0.5f, 255, Own, speed: 2));
        var boss = Drive(Grizzly.Model, -3, -3, 65, Boss, speed: 0);
        Fire(boss, 0.07f);
        // The boss has speed 0, so the blast stays on it.
        Play(Blasts.BigMissileBlast, boss.Position + 1.5f * Vector3.UnitY, 0.16f);
        Play(Blasts.Splash, On(1, 6), 0.35f);
        Play(Blasts.Splash, On(5, -8), 0.25f);
    }
}
