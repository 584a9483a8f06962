using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Content;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class PooledUnitTests : MatchTest
{
    // These fields get new values at the beginning of the next use, before anything reads them.
    private static readonly string[] Renewed =
    [
        "m_floats", "m_isLevel", "m_isKnownToRest", "<m_IsGrounded>k__BackingField", "m_up", "m_HasShotInThisPull",
        "m_objectLayerMaskBkp", "m_ChangedMaterialColor",
    ];

    /// <summary>
    /// Compares each unit from the pool with one that has done nothing yet. A difference means that something isn't reset, and the
    /// next round or player pays for it.
    /// </summary>
    [Fact]
    public void Units_from_the_pool_know_nothing_of_their_last_use()
    {
        StartBattle("FreeForAll", "LanternBay");
        var pool = Pool.Require(Util.k_Pool);
        var own = Own.m_Instance;
        var kinds = GameTemplates.All.Where(static kind => kind.Original.Get<KvoNetworkBehaviour>() is not null).ToList();
        var used = kinds.Select((kind, i) => Use(pool.Take(kind, new Vector3(i % 10 * 8 - 40, 0.5f, i / 10 * 8 - 30)), own)).ToList();
        GameLoop.StepFor(20);
        foreach (var unit in used.Where(static unit => unit.IsAlive() && unit.Require<NetObject>().NetId != NetObject.None))
        {
            SendOnErrand(unit, own);
            Util.RemoveNetworkInstance(unit);
        }
        GameLoop.StepFor(0.1);
        var leftovers = string.Join('\n', kinds.SelectMany(kind => Compare(kind, pool, used)));
        Assert.True(leftovers.Length == 0, leftovers);
    }

    private static SceneObject Use(SceneObject unit, SceneObject owner)
    {
        if (unit.Get<artefactUnit>() is not null)
            unit.Get<IOwner>()?.SetLeader(owner);
        NetServer.Spawn(unit);
        return unit;
    }

    /// <summary>Gives all variables of the unit's behaviour tree another value.</summary>
    private static void SendOnErrand(SceneObject unit, SceneObject enemy)
    {
        foreach (var variable in unit.Get<BehaviourTree>()?.Instance?.Variables ?? [])
        {
            variable.Content = variable.Content switch
            {
                bool value => !value,
                int value => value + 1,
                float value => value + 1,
                Vector3 value => value + Vector3.One,
                _ when variable.ValueType == typeof(SceneObject) => enemy,
                var other => other,
            };
        }
    }

    /// <summary>Puts a unit on the network, with the outline that most units get there.</summary>
    private static void Enter(SceneObject unit)
    {
        NetServer.Spawn(unit);
        if (unit.Get<Health>() is not null)
            UnitOutline.Show(unit, OwnTankMark.Enemy);
    }

    private static IEnumerable<string> Compare(Template kind, Pool pool, List<SceneObject> used)
    {
        var old = pool.Take(kind);
        Enter(old);
        // A soldier who was shot meanwhile may still lie on the battlefield. The pool then made a new one.
        if (!used.Contains(old))
        {
            Util.RemoveNetworkInstance(old);
            return [];
        }
        var present = UnitState.Of(old);
        Util.RemoveNetworkInstance(old);
        // The new unit was in the game for a moment too, because many components look for others only then.
        var made = kind.Place();
        Enter(made);
        GameLoop.StepFor(0.1);
        Util.UnSpawnNetwork(made);
        made.Active = false;
        made.Active = true;
        Enter(made);
        var wanted = UnitState.Of(made);
        Util.UnSpawnNetwork(made);
        made.Destroy();
        return present.Where(field => !Renewed.Contains(field.Key.Split('.')[^1]))
            .Where(field => wanted.TryGetValue(field.Key, out var value) && value != field.Value)
            .Select(field => $"{kind}: {field.Key} is {field.Value} instead of {wanted[field.Key]}");
    }
}
