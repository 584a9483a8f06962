using System.Reflection;
using Ironvale.Content;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Tests.Match;

public class GoneUnitTests : MatchTest
{
    private const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Removes units of all kinds in the middle of a fight. Whoever still aims at, follows or waits for one of them would go on
    /// with the unit that the pool makes of it next.
    /// </summary>
    [Fact]
    public void Nobody_keeps_to_a_unit_that_is_back_in_the_pool()
    {
        StartBattle("FreeForAll", "LanternBay");
        var pool = Pool.Require(Util.k_Pool);
        var kinds = GameTemplates.All.Where(static kind => kind.Original.Get<KvoNetworkBehaviour>() is not null).ToList();
        var units = kinds.Select((kind, i) => pool.Take(kind, new Vector3(i % 10 * 8 - 40, 0.5f, i / 10 * 8 - 30))).ToList();
        units.ForEach(static unit => NetServer.Spawn(unit));
        GameLoop.StepFor(5);
        // Half of them stay and miss the others.
        foreach (var unit in units.Where((_, i) => i % 2 == 0).Where(pool.IsTaken))
            Util.RemoveNetworkInstance(unit);
        GameLoop.StepFor(1);
        var kept = Scenes.FindAll<Component>().SelectMany(References)
            .Where(one => pool.Holds(one.To) && !pool.IsTaken(one.To))
            .Select(static one => $"{one.Field} refers to {one.To}").ToList();
        Assert.True(kept.Count == 0, string.Join('\n', kept));
    }

    /// <summary>Returns the other objects to which the fields of a component refer.</summary>
    private static IEnumerable<(string Field, SceneObject To)> References(Component component)
    {
        for (var type = component.GetType(); type.Assembly == typeof(Util).Assembly; type = type.BaseType!)
        {
            foreach (var field in type.GetFields(OwnFields))
            {
                var root = field.GetValue(component) switch
                {
                    SceneObject one when one.IsAlive() => one.Root,
                    Component one when one.IsAlive() => one.Object.Root,
                    _ => null,
                };
                if (root is not null && root != component.Object.Root)
                    yield return ($"{type.Name}.{UnitState.NameOf(field)} of {component.Object.Root}", root);
            }
        }
    }
}
