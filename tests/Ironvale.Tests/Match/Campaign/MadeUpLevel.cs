/*
 * Builds a playable level from objectives that a test supplies, and offers helpers that cause what
 * objectives watch for: kills, arrivals, damage and coins. Play comes first, as the helpers and
 * Rules work on the running match. The objectives keep the order in which they were passed, so
 * tests address them by index, with the primary one at 0. PlayAgain expects a match that has
 * already come to its end.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Tests.Match;

/// <summary>Makes levels out of any objectives, and causes the events that objectives watch for.</summary>
public abstract class MadeUpLevel : MatchTest
{
    protected static SinglePlayerRulesProcessor Rules => (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;

    protected static LockState[] States() => [.. Rules.objectives.Select(static one => one.lockState)];

    protected static List<bool> Saved() => PlayerDataManager.Instance!.GetLevelData("test").objectivesAchieved;

    /// <summary>
    /// At least one objective is required, since the first becomes the primary one.
    /// </summary>
    protected void Play(sbyte lives, params Action<SceneObject>[] objectives)
    {
        var rules = new Template($"Level {Guid.NewGuid()}", level =>
        {
            foreach (var add in objectives)
                add(level);
            var processor = level.Add<SinglePlayerRulesProcessor>();
            processor.m_lives = lives;
            // The objectives are gathered after the adders have run, otherwise the rules would
            // miss them.
            processor.m_Objectives = [.. level.GetAll<Objective>()];
            processor.m_Objectives[0].isPrimaryObjective = true;
        });
        var level = new SceneItemDetail
        {
            itemId = "test",
            sceneName = Map,
            rulesProcessor = rules,
            // This reward is paid when the level is won and all its other objectives have been achieved too.
            reward = [new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, 10)],
        };
        GameSettings.Instance!.singlePlayerMapList.itemList.Add(level);
        LobbyManager.Instance!.CreateSinglePlayerGame(level);
        LobbyManager.Instance.startSinglePlay("");
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
    }

    protected void PlayAgain()
    {
        GameLoop.StepFor(4);
        GameManager.Instance!.HandlePlayAgain();
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
    }

    /// <summary>
    /// The components are added and prepare runs before Spawn, so the unit enters the game with its
    /// flags already set. A null killer means that nobody is credited with the kill.
    /// </summary>
    protected static void Destroy<T>(TankManager? killer, Action<T>? prepare = null) where T : Npc, new()
    {
        var target = new SceneObject("Target");
        target.Add<Engine.Multiplayer.NetObject>();
        var health = target.Add<HealthCustom>();
        var npc = target.Add<T>();
        prepare?.Invoke(npc);
        Engine.Multiplayer.NetServer.Spawn(target);
        health.TakeDamage(1e6f, killer?.m_Instance, Weapon.TankShell);
    }

    protected static void DestroyMaster() => Destroy<TargetNpc>(null, static master => master.isPrimaryObjective = true);

    /// <summary>Makes a vehicle enter a zone.</summary>
    protected static void Enter(bool important)
    {
        var zone = new SceneObject("Zone");
        zone.Position = new Vector3(0, 50, 0);
        zone.Add(new BoxCollider { IsTrigger = true });
        zone.Add<TargetZone>();
        var truck = new SceneObject("Truck");
        // The truck appears right inside the zone, so it needn't drive for the trigger to notice
        // it.
        truck.Position = zone.Position;
        truck.Add(new Body { IsKinematic = true });
        truck.Add<BoxCollider>();
        // The second collider belongs to the same vehicle, so one arrival touches the zone twice.
        // It must still count once: a Collection with a limit of 2 stays locked after one call.
        new SceneObject("Trailer", truck).Add<BoxCollider>();
        if (important)
        {
            truck.Add<HealthCustom>();
            truck.Add<TargetNpc>().isPrimaryObjective = true;
        }
        GameLoop.StepFor(0.1);
        // Both are removed so that the next call makes a fresh arrival.
        zone.Destroy();
        truck.Destroy();
    }

    protected static void Damage(float share, Weapon weapon)
    {
        // The shield is emptied first so that the damage reaches the health. A share of 0.7 then
        // leaves 30% of a full tank, and 0.2 leaves 80%.
        Own.m_Health!.SetShieldLevel(0);
        Own.m_Health.TakeDamage(Own.m_Health.startingHealth * share, Bots.FirstOrDefault()?.m_Instance, weapon);
    }

    /// <summary>
    /// Amounts are paid one by one, so Earn(20, 10) makes two payments, not one of 30.
    /// </summary>
    protected static void Earn(params int[] coins)
    {
        foreach (var some in coins)
            PlayerDataManager.Instance!.AddRoundCurrency("", some);
    }
}
