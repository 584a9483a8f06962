using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Life;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>What stands where in the gulch.</summary>
internal sealed class GulchScenery(Site site)
{
    private static readonly Rect Everywhere = new(-70, -70, 140, 140);

    public static IEnumerable<(Template What, Vector3 At, float Heading)> Things { get; } =
    [
        .. On(PickupTemplates.Ammunition, (-41, 22, 0), (-40, -34, 0), (-15, -22, 0), (2, 36, 0), (36, 14, 0), (34, -32, 0), (20, -56, 0), (50, 44, 0)),
        .. On(PickupTemplates.Shield, (-14, 4, 0), (42, 36, 0), (-56, 46, 0), (46, -38, 0), (-2, -50, 0)),
        .. On(Cover.Sandbags, (-31, 5, 70), (-31, -4, 110), (2, 2, 60), (3, -8, 120), (20, 12, 40), (30, -14, 10), (-6, 44, 60), (20, 24, 130)),
        .. On(Cover.Crates, (-42, 32, 10), (-44, -12, 30), (10, 20, 15), (28, 18, 0), (44, -6, 20), (-22, 34, 5)),
        .. On(Cover.BrickWall, (-56, 10, 0), (-38, -44, 90), (14, -30, 30), (6, -40, 80), (50, -22, 0)),
        .. On(Explosives.Barrel, (-28, 22, 0), (-27, 23.2f, 0), (31, -40, 0), (32.3f, -40.5f, 0), (41, 31, 0), (14, -20, 0), (13, -19, 0), (-43, 5, 0)),
    ];

    public void BuildTown()
    {
        // The high street runs north, so houses look east or west.
        site.Put(TownHouses.Saloon, -49.5f, 10, 90);
        site.Put(TownHouses.Store, -49, 1, 90);
        site.Put(TownHouses.Bank, -49, 20, 90);
        site.Put(TownHouses.Hotel, -32, 17, -90);
        site.Put(TownHouses.Office, -33, 27, -90);
        site.Put(TownHouses.Church, -50, 38, 130);
        site.Put(TownHouses.Store, -50, -24, 90);
        site.Put(TownHouses.Office, -33, -17, -70);
        site.Put(MineWorks.WaterTower, -21, 42);
        AddWheel(site.Put(MineWorks.Pump, -52, -40, 20), new(0, 6.1f, 0.7f), MineWorks.Sails, 70);
    }

    public void BuildMine()
    {
        AddWheel(site.Put(MineWorks.Headframe, 38, 26, 110), new(0, 8.8f, 0), MineWorks.Wheel, 25);
        site.Put(MineWorks.Shed, 46, 32, 200);
        site.Put(MineWorks.OreHeap, 30, 32);
        site.Put(MineWorks.OreHeap, 48, 19);
        site.Put(MineWorks.Cart, 29, 24, 60);
        site.Put(MineWorks.Excavator, 34, -38, 160);
        site.Put(MineWorks.OreHeap, 42, -33);
        site.Put(MineWorks.OreHeap, 28, -43, 0, 0.8f);
        site.Put(MineWorks.Shed, 18, -16, -100);
    }

    public void Plant()
    {
        var chance = site.Chance;
        Vector2 Anywhere() => new(chance.Between(-58, 58), chance.Between(-58, 58));
        static bool IsHigh(Vector3 at) => at.Y > 0.2f;
        foreach (var way in GulchLand.Roads)
            site.Keep(way, 0.8f);
        // The edge of the land is too rough to drive on.
        site.Scatter(90, 3.2f, () => chance.Fraction() < 0.5f
            ? new(chance.Between(-68, 68), chance.Between(63, 69) * (chance.Fraction() < 0.5f ? 1 : -1))
            : new(chance.Between(63, 69) * (chance.Fraction() < 0.5f ? 1 : -1), chance.Between(-68, 68)),
            (at, turn, scale) => site.Put(DesertThings.Pillar, at.X, at.Y, turn, scale), IsHigh);
        site.Scatter(26, 4, Anywhere, (at, turn, scale) => site.Put(DesertThings.Boulder, at.X, at.Y, turn, scale), IsHigh);
        site.Scatter(5, 6, Anywhere, (at, turn, scale) => site.Put(DesertThings.Pillar, at.X, at.Y, turn, scale), IsHigh);
        site.Scatter(70, 1.6f, Anywhere, (at, turn, scale) => site.Put(DesertThings.Saguaro, at.X, at.Y, turn, scale), IsHigh);
        new Carpet(site, Everywhere).Strew(DesertThings.Tufts, 900, IsHigh).Strew(DesertThings.Pebbles, 500).Strew(DesertThings.Shrubs, 160, IsHigh, 0.6f)
            .StrewPatches(DesertThings.Tufts, 40, 12, 2.5f, IsHigh).Place();
    }

    private static void AddWheel(SceneObject carrier, Vector3 at, Mesh wheel, float speed)
    {
        if (!Window.IsOpen)
            return;
        var turning = new SceneObject("Wheel", carrier) { LocalPosition = at };
        turning.Add<MeshRenderer>(renderer => renderer.Mesh = wheel);
        turning.Add<Spinning>(spinning => spinning.DegreesPerSecond = speed);
    }

    private static IEnumerable<(Template, Vector3, float)> On(Template what, params (float X, float Z, float Heading)[] places) =>
        places.Select(place => (what, GulchLand.Land.On(place.X, place.Z), place.Heading));
}
