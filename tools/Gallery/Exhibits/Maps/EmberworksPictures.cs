/*
 * Stages three moments of fights on the map Emberworks for the menu, with paving dust under the
 * vehicles. LevelPicture builds the map and calls Act once; Act places things at their final spots
 * and queues flashes and blasts by the seconds left until the picture.
 */
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Campaign;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Content.Models;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Base of the pictures of levels on the map Emberworks. Each shows a moment of the level at dusk.</summary>
public abstract class EmberworksPicture(float x, float z, float halfHeight)
    : LevelPicture(new Emberworks(), TerrainDust.Paving, x, z, halfHeight)
{
    protected static readonly Color Looter = Color.FromRgb(0xD9822B);
}

public sealed class PicturePayday() : EmberworksPicture(10, 39, 10)
{
    protected override void Act()
    {
        Fire(Drive(Rhino.Model, -1, -9, 35, Own, aim: 10));
        Put(Safes.Full, 3, 1, 200);
        Play(Blasts.MissileBlast, On(3, 1) + 2 * Vector3.UnitY, 0.2f);
        // Steps of 2.4 radians, about 137.5 degrees, keep the coins from lining up in rays, and
        // the square root spreads them evenly: far grows from 1.06 at i = 0 to 5.14 at i = 45.
        for (var i = 0; i < 46; i++)
        {
            // The coins fly out of the safe in a fountain.
            var (sine, cosine) = MathF.SinCos(i * 2.4f);
            var far = 0.75f * MathF.Sqrt(i + 2);
            // The remainder of i by 4 makes four layers, which sink towards the rim. Coin 3 has
            // far = 1.68 and hangs at 0.3 + 2.82 = 3.12; from far = 4.5 on, coins stay at 0.3.
            Put(Coin.Mesh, 3 + sine * far, 1 + cosine * far, i * 40, 1.15f, 0.3f + MathF.Max(0, 4.5f - far) * (i % 4) / 3)
                .Rotation *= Rotations.FromEuler(i * 50, 0, i * 30);
        }
        Destroy(Drive(Boar.Model, 9, 5, 220, Looter, speed: 0));
    }
}

public sealed class PictureNightTrain() : EmberworksPicture(-18, -12, 10)
{
    protected override void Act()
    {
        Fire(Drive(Rhino.Model, -7.5f, 0, 62, Own));
        Destroy(Drive(OreLorry.Model, 3.5f, 5.5f, 66, Looter));
        // The railway runs from the lower left to the upper right.
        for (var i = 0; i < 4; i++)
        {
            // Each wagon is 3.9 metres left of and 3.1 below the one before, about 5 metres away.
            // The heading of 51.4 degrees follows that line, so change them together.
            var (right, up) = (6 - i * 3.9f, 0.2f - i * 3.1f);
            Put(i == 0 ? TrainMeshes.Locomotive : TrainMeshes.Ladle, right, up, 51.4f);
            // The glowing part has the same place and heading as its wagon, but is an object of
            // its own, so that it alone gets the lit material and the lamp.
            var glow = Put(i == 0 ? TrainMeshes.Cabin : TrainMeshes.Slag, right, up, 51.4f);
            glow.Require<MeshRenderer>().Material = Lit.Material;
            Lit.AddLamp(glow, new(0, 2.6f, 0), 9, 1.1f);
        }
    }
}

public sealed class PictureTheWorks() : EmberworksPicture(20, -32, 11.5f)
{
    protected override void Act()
    {
        Fire(Drive(Rhino.Model, 10, -9, 275, Own));
        var boss = Drive(Mammoth.Model, -3, -9, 95, Boss, speed: 0);
        Fire(boss, 0.07f);
        Play(Blasts.MissileBlast, boss.Position + 2 * Vector3.UnitY, 0.15f);
    }
}
