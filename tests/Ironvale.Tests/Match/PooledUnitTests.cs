using System.Reflection;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content;
using Ironvale.Content.Equipment;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class PooledUnitTests : MatchTest
{
    // These fields get new values before anything reads them: at the beginning of the next use, with the next weapon, shot or
    // fall, or when a helicopter takes off.
    private static readonly string[] Renewed =
    [
        "m_floats", "m_isLevel", "m_isKnownToRest", "m_IsGrounded", "m_LongReach", "m_LoopPitch", "m_up", "m_HasShotInThisPull",
        "m_objectLayerMaskBkp", "m_ChangedMaterialColor", "m_MeshRenderer", "m_opacity", "lastInputState", "m_signs",
        "m_toEmit", "m_coinID", "fliesToVictor", "m_floorHeight", "m_FlashSize", "currentLaunchForce", "m_maxLifeTime",
        "lineOfFire.m_Asked", "lineOfFire.m_IsFree", "m_ExplosionRadius", "m_InvSqrFlayHeight", "m_UpDownSpeed",
        "m_EngineWarmingTime", "m_yGround", "m_maxSeekTimeTarget", "m_TurnTransform", "Shooting.m_Turret", "m_ceiling",
        "ModelOutline.Enabled", "GetSoldierType", "Soldier.speed", "minCoins", "maxCoins",
        "Shooting.fired", "m_animeSpeed",
    ];

    /// <summary>What units are doing when they are removed, and for how many seconds.</summary>
    private static readonly (double Seconds, Action<SceneObject, SceneObject> Begin)[] Activities =
    [
        (20, Fight),
        (2, ManGun),
        (0.3, Fall),
        (0.2, Celebrate),
        (0, ChangeAll),
    ];

    /// <summary>
    /// Removes units of all kinds in the middle of several activities, and compares each unit that the pool hands out after
    /// that with one that has done nothing yet. A difference means that something isn't reset, and the next round or player pays
    /// for it.
    /// </summary>
    [Fact]
    public void Units_from_the_pool_know_nothing_of_their_last_use()
    {
        StartBattle("FreeForAll", "LanternBay");
        var pool = Pool.Require(Util.k_Pool);
        var own = Own.m_Instance;
        var kinds = GameTemplates.All.Where(static kind => kind.Original.Get<KvoNetworkBehaviour>() is not null).ToList();
        var unused = kinds.ToDictionary(static kind => kind, DescribeNew);
        var leftovers = new List<string>();
        foreach (var (seconds, begin) in Activities)
        {
            var units = kinds.Select((kind, i) => Use(pool.Take(kind, new Vector3(i % 10 * 8 - 40, 0.5f, i / 10 * 8 - 30)), own))
                .ToList();
            GameLoop.StepFor(0.1);
            foreach (var unit in units.Where(IsInGame))
                begin(unit, own);
            GameLoop.StepFor(seconds);
            foreach (var unit in units.Where(IsInGame))
            {
                SendOnErrand(unit, own);
                Util.RemoveNetworkInstance(unit);
            }
            GameLoop.StepFor(0.1);
            foreach (var kind in kinds)
            {
                var again = pool.Take(kind);
                Enter(again);
                leftovers.AddRange(UnitState.Of(again).DifferencesFrom(unused[kind], Renewed)
                    .Select(difference => $"{kind} after {begin.Method.Name}: {difference}"));
                Util.RemoveNetworkInstance(again);
            }
        }
        Assert.True(leftovers.Count == 0, string.Join('\n', leftovers));

        static bool IsInGame(SceneObject unit) => unit.IsAlive() && unit.Require<NetObject>().NetId != NetObject.None;
    }

    private static void Fight(SceneObject unit, SceneObject enemy) { }

    private static void ManGun(SceneObject unit, SceneObject enemy)
    {
        if (unit.Get<Soldier>() is not { } soldier)
            return;
        var gun = Pool.Require(Util.k_Pool).Take(GunStand.Template, unit.Position);
        NetServer.Spawn(gun);
        Assert.True(soldier.GoToAttachedWeapon(gun.Require<mg_stand>()));
    }

    private static void Fall(SceneObject unit, SceneObject enemy)
    {
        unit.Get<RagdollManager>()?.AddForce(new Vector3(0, 300, 0), false, 3);
        unit.Get<Health>()?.TakeDamage(1, enemy, Weapon.TankShell);
    }

    private static void Celebrate(SceneObject unit, SceneObject enemy)
    {
        unit.Get<ICelebration>()?.Celebrate(1);
        unit.Get<IHandleKiller>()?.HandleKiller();
    }

    /// <summary>Gives another value to everything that the match can set while a unit is in use.</summary>
    private static void ChangeAll(SceneObject unit, SceneObject enemy)
    {
        foreach (var component in unit.Components.Where(static one => one is KvoNetworkBehaviour).ToArray())
        {
            foreach (var property in component.GetType().GetProperties())
            {
                if (property.SetMethod is not { IsPublic: true } || property.GetCustomAttribute<NotAuthoredAttribute>() is null)
                    continue;
                object? changed = property.GetValue(component) switch
                {
                    bool value => !value,
                    int value => value + 1,
                    float value => value + 1,
                    null when property.PropertyType == typeof(SceneObject) => enemy,
                    _ => null,
                };
                if (changed is not null)
                    property.SetValue(component, changed);
            }
        }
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

    /// <summary>
    /// Describes a new unit. It was in the game for a moment too, because many components look for others only then.
    /// </summary>
    private static Dictionary<string, string> DescribeNew(Template kind)
    {
        var made = kind.Place();
        Enter(made);
        GameLoop.StepFor(0.1);
        Util.UnSpawnNetwork(made);
        made.Active = false;
        made.Active = true;
        Enter(made);
        var state = UnitState.Of(made);
        Util.UnSpawnNetwork(made);
        made.Destroy();
        return state;
    }
}
