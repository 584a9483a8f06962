using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content;
using Ironvale.Content.Equipment;
using Ironvale.Content.Models;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Engine.UI;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class PooledUnitTests : MatchTest
{
    // These fields get new values before anything reads them: at the beginning of the next use, or with the next weapon, shot or
    // fall.
    private static readonly string[] Renewed =
    [
        "m_floats", "m_isLevel", "m_isKnownToRest", "m_IsGrounded", "m_LongReach", "m_LoopPitch", "m_HasShotInThisPull",
        "m_objectLayerMaskBkp", "m_ChangedMaterialColor", "m_MeshRenderer", "m_opacity", "lastInputState", "m_signs",
        "m_toEmit", "m_coinID", "fliesToVictor", "m_floorHeight", "m_FlashSize", "currentLaunchForce", "m_maxLifeTime",
        "lineOfFire.m_Asked", "lineOfFire.m_IsFree", "m_ExplosionRadius", "m_maxSeekTimeTarget", "m_TurnTransform",
        "Shooting.m_Turret", "m_ceiling", "ModelOutline.Enabled", "GetSoldierType", "Soldier.speed", "minCoins", "maxCoins",
        "Shooting.fired", "m_animeSpeed", "m_coins", "m_lastWord", "TurnsObject", "m_Fades", "LandVehicle.routines",
        "m_NetworkLocalPoolShell", "Line.Fades",
    ];

    // ChangeAll doesn't change these, because each use of a unit sets them before anything reads them.
    private static readonly string[] SetByNextUse =
    [
        // Who drives the tank, and how it looks.
        "m_PlayerNumber", "PlayerIdentity.m_Durability", "m_patent", "showPatentDecal", "m_isLeader", "isLocalPlayer",
        "playerControllerId", "activeInputMethod", "Slack", "m_MoveRelative", "m_Lives", "playChargingClip", "shield.owner",
        "HealthProxy.m_HealthRef",
        // What kind of vehicle or equipment it is.
        "Shooting.weapon", "m_CurrentWeapon", "fireTransform", "minLaunchForce", "maxLaunchForce", "maxChargeTime",
        "firesPerSecond", "fireRecoilMagnitude", "fireRecoilSpeed", "retreat", "speed", "turnSpeed", "turretSpeed",
        "treadmills", "m_ShieldIsOfCatalogue", "defaultShieldLevel", "RangeView", "m_minDifAngleToFire",
        // The parts of its model.
        "render", "renderInit", "m_LoadPrefabResurces", "m_paintedModel", "leaderFlag", "m_LeaderFlag", "childIndex",
        "m_refLeftDustTrail", "m_refRightDustTrail", "m_Colliders", "PerformaceRegister", "FacesCamera.Rise", "m_displayName",
        "ChargeGauge", "KvoNetworkTransformChild.m_Target", "LandVehicle.m_health", "AutoFire.m_Shooting", "SideMark.m_bar",
        "m_OriginalPitch", "ApplyDecal", "LaserBeam", "m_SmokePos", "m_EnableMoveTurrent", "m_RecoilItem", "AutoFire.m_Base",
        // What the next flight, fall, shot, press of a button or shower of coins begins with.
        "m_IsTold", "m_HandleFire", "m_OwesShot", "m_HasComplained", "m_RecoilTime", "m_FreeingThrottle", "PlayMove",
        "TankMoments", "m_glowID", "m_isInside", "m_avaliableCoins", "m_victor", "m_receivedId", "m_atOnce", "m_blocks",
        "AutoFire.m_maxRotation", "RegMaterialEfect.active", "EfectionFX.m_duration", "m_lookAtWeight",
        // How often poses are sent, and how smoothly they are shown. No match changes that.
        "interpolateMovement", "interpolateRotation", "movementTheshold", "movementThreshold", "velocityThreshold",
        "snapThreshold", "sendInterval",
        // Whoever listens to these stops by itself.
        "onExplosion", "onStartDelayExplosion", "onUnspawRender", "onChangeHealth", "onSpared", "onTakeDamage", "shieldChanged",
        "clientMoveCallback2D", "clientMoveCallback3D", "OnChangeRagDollState", "onPlayerEfect", "onChangeSecondaryWeapon",
        "Aimed", "Burst", "OnFire", "onAnimatorMove", "onFireInAnimation",
        // These parts are never in anything that comes from the pool.
        "EnemyFinder", "OwnerShieldAutoRegeneration", "DeadlyWay", "UIPeakupCrate", "CustomSpawnersModule", "SelfSpawner",
        "SelfMasterServerBehaviour",
    ];

    /// <summary>What units are doing when they are removed, and for how many seconds.</summary>
    private static readonly (double Seconds, Action<SceneObject, SceneObject> Begin)[] Activities =
    [
        (20, Fight),
        (2, ManGun),
        (0.3, Fall),
        (0.2, Celebrate),
        (0.5, Die),
        (0, ChangeAll),
    ];

    /// <summary>
    /// Removes units of all kinds that are used again in the middle of several activities, and compares each unit that the pool hands out after
    /// that with one that has done nothing yet. A difference means that something isn't reset, and the next round or player pays
    /// for it.
    /// </summary>
    [Fact]
    public void Units_from_the_pool_know_nothing_of_their_last_use()
    {
        StartBattle("FreeForAll", "LanternBay");
        BattleScars.AreShown = true;
        var pool = Pool.Require(Util.k_Pool);
        var own = Own.m_Instance;
        var kinds = GameTemplates.All
            .Where(static kind => !kind.LivesOnce && kind.Original.Get<KvoNetworkBehaviour>() is not null).ToList();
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

    /// <summary>Does the same with all that has no part on the network, such as effects, flying shells and icons.</summary>
    [Fact]
    public void Things_from_the_pool_know_nothing_of_their_last_use()
    {
        StartBattle("FreeForAll", "LanternBay");
        var pool = Pool.Require(Util.k_Pool);
        var own = Own.m_Instance;
        var leftovers = new List<string>();
        foreach (var kind in GameTemplates.All.Where(IsPooledThing))
        {
            var made = kind.Place();
            GameLoop.Step();
            made.Active = false;
            made.Active = true;
            var unused = UnitState.Of(made);
            made.Destroy();
            var used = pool.Take(kind);
            GameLoop.Step();
            ChangeAll(used, own);
            pool.GiveBack(used);
            var again = pool.Take(kind);
            leftovers.AddRange(
                UnitState.Of(again).DifferencesFrom(unused, Renewed).Select(difference => $"{kind}: {difference}"));
            again.Destroy();
        }
        Assert.True(leftovers.Count == 0, string.Join('\n', leftovers));
    }

    /// <summary>Leaves out the templates of units, displays, rules, marks of missions, and rooms with a camera.</summary>
    private static bool IsPooledThing(Template kind) => !kind.Original.GetAllInTree<Component>(includeInactive: true)
        .Any(static one => one is KvoNetworkBehaviour or UiRect or RulesProcessor or Camera or MissionMark);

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

    private static void Die(SceneObject unit, SceneObject enemy) =>
        unit.Get<HealthCustom>()?.TakeDamage(1e6f, enemy, Weapon.TankShell);

    private static void Celebrate(SceneObject unit, SceneObject enemy)
    {
        unit.Get<ICelebration>()?.Celebrate(1);
        unit.Get<IHandleKiller>()?.HandleKiller();
    }

    private static void ChangeAll(SceneObject unit, SceneObject enemy)
    {
        // Only a player's equipment gets the upgrades of its owner.
        string[] upgrades = unit.Get<artefactUnit>() is null ? ["addOnSpeed", "addOnRangeView"] : [];
        StateChanger.ChangeAll(unit, enemy, [.. Renewed, .. SetByNextUse, .. upgrades]);
    }

    private static SceneObject Use(SceneObject unit, SceneObject owner)
    {
        if (unit.Get<artefactUnit>() is not null)
            unit.Get<IOwner>()?.SetLeader(owner);
        Enter(unit);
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
        if (unit.Get<PlayerIdentity>() is not null)
            unit.Require<LandVehicle>().vehicleID = GameConsts.k_DefaultVehicleTutorial;
        NetServer.Spawn(unit);
        unit.Get<SideMark>()?.Given = Side.Enemy;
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
