using System.Numerics;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;
using Ironvale.Match;

namespace Ironvale.Bench.Equipment;

/// <summary>
/// A running match whose bots stay where they are put and do nothing by themselves. Armour protects them from all explosions.
/// </summary>
internal sealed class TestGround
{
    /// <summary>The radius in metres that a tank needs on the navigation mesh.</summary>
    private const float TankRadius = 2;

    private const int Solid = 1 << GameLayers.Ground | 1 << GameLayers.Environment;

    private readonly RandomSource random;
    private readonly Rect area;

    public TestGround(string map, int seed)
    {
        random = new RandomSource(seed);
        RandomSource.Shared.Seed(seed);
        Battle.Play(map, killLimit: int.MaxValue);
        // The player stands still as well.
        InputFeed.Release(Key.W);
        CrateSpawner.Instance?.DeactivateSpawner();
        foreach (var visitor in Scenes.FindAll<Visitor>())
            visitor.Enabled = false;
        Bots = GameManager.s_Tanks.FindAll(static tank => tank.m_IsBot);
        foreach (var bot in Bots)
            bot.m_Health!.armor = 100;
        area = Scenes.FindFirst<WalkableGround>()!.Area;
    }

    public IReadOnlyList<TankManager> Bots { get; }

    /// <summary>Whether anything solid lies below a place.</summary>
    public static bool IsAboveGround(Vector3 place) =>
        Probe.Ray(place + Vector3.UnitY * 0.5f, -Vector3.UnitY, 40, Solid, out _, triggers: false);

    /// <summary>Returns a random place on which a tank can stand.</summary>
    public Vector3 PickPlace()
    {
        while (true)
        {
            var drawn = new Vector3(random.Between(area.X, area.X + area.Width), 0, random.Between(area.Y, area.Y + area.Height));
            if (NavigationMesh.Current.FindNearest(drawn, 3, out var place, TankRadius))
                return place;
        }
    }

    /// <summary>
    /// Returns a random place on which a tank can stand, about <paramref name="least"/> to <paramref name="most"/> metres from
    /// another place.
    /// </summary>
    public Vector3 PickPlaceAround(Vector3 centre, float least, float most)
    {
        while (true)
        {
            var way = Vector3.Transform(
                Vector3.UnitZ * random.Between(least, most), Rotations.FromEuler(0, random.Between(0, 360), 0));
            if (NavigationMesh.Current.FindNearest(centre + way, 3, out var place, TankRadius))
                return place;
        }
    }

    /// <summary>Puts a bot at a place with a random heading, and gives it a moment to settle.</summary>
    public void Put(TankManager bot, Vector3 place)
    {
        // A bot that fell into the water has come back with its behaviour switched on again.
        foreach (var one in Bots)
            one.behaviorTree!.Stop();
        bot.m_Instance.SetPose(place + Vector3.UnitY * 0.1f, Rotations.FromEuler(0, random.Between(0, 360), 0));
        GameLoop.StepFor(0.2);
    }

    /// <summary>Makes a bot place a piece of equipment, and returns it; null when the bot couldn't.</summary>
    public static SceneObject? Launch(TankManager bot, ArtefactType kind)
    {
        var last = NetServer.Objects.Count == 0 ? 0 : NetServer.Objects.Max(static one => one.NetId);
        return bot.m_Instance.Require<SecondaryWeapon>().Laucher(kind)
            ? NetServer.Objects.First(one => one.NetId > last).Object
            : null;
    }
}
