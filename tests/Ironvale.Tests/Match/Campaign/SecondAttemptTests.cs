using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Input;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Net;
using Ironvale.Online;

namespace Ironvale.Tests.Match;

public class SecondAttemptTests : MatchTest
{
    // The player's profile, the frame rate and the menus know about more than one attempt. The guide's arrows and the
    // loose things on a map depend on where the player is.
    private static readonly string[] Others = ["Services", "Quality", "Screens", "Guide", "WayArrows", "Loose"];

    // The spawners of a later stage begin anew with the stage. The spawner of crates forgets lost ones when it drops the next.
    // The tank wears out from attempt to attempt. The other fields are filled at the first need, or get new values before
    // anything reads them.
    private static readonly string[] Renewed =
    [
        "m_spawnedObjects", "Later.left", "Later.idle", "Later.points", "m_whole", "m_Durability", "m_RoundNumber",
        "m_RulesProcessor", "m_MeshRenderer", "m_lastAttacker", "lastInputState", "m_inside", "spawnPoints", "DirtyBits",
        "m_taken", "s_taken", "m_balance", "m_Corners", "Length", "s_way.m_Version", "m_Framed", "s_offerReplayAD",
        "s_QtdInstInstances", "deadCount", "FireBaseSaver", "s_TankPreviewList", "ExternalPoolBehavior", "OnDeviceInUse", "s_latest",
        "s_Soldiers", "m_ListZeroAlloc", "CameraControl.m_Size", "m_LastSize", "m_Rests",
    ];

    private static SinglePlayerRulesProcessor Rules => (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;

    /// <summary>
    /// Compares each level after an attempt in which nothing has happened with the same level after one in which much has. A
    /// difference means that something isn't reset.
    /// </summary>
    [Fact]
    public void An_attempt_at_a_level_begins_in_the_same_way_whatever_happened_in_the_last_one()
    {
        var leftovers = new List<string>();
        foreach (var level in GameSettings.Instance!.singlePlayerMapList.itemList.ToArray())
        {
            if (level.rulesProcessor?.Original.Get<SinglePlayerRulesProcessor>() is null)
                continue;
            StartLevel(level.itemId, seed: 1);
            var wanted = TryAgain();
            PlayOn();
            leftovers.AddRange(TryAgain().DifferencesFrom(wanted, Renewed).Select(one => $"{level.itemId}: {one}"));
            LobbyManager.Instance!.StopClbk();
            StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        }
        Assert.True(leftovers.Count == 0, string.Join('\n', leftovers));
    }

    /// <summary>
    /// Drives to the objectives, lays mines and destroys the enemies, one after the other, until a minute has passed.
    /// </summary>
    private static void PlayOn()
    {
        for (var second = 0; second < 60 && !Rules.MatchOver; second++)
        {
            Own.m_Health!.currentHealth = Own.m_Health.startingHealth;
            if (second % 4 == 3 && MissionMark.s_List.Count > 0)
                Own.m_Instance.Position = MissionMark.s_List[^1].Position + Vector3.UnitY;
            if (second % 4 == 1 && GameManager.s_EntityInPlay.FirstOrDefault(IsEnemy) is { } enemy)
                enemy.Require<HealthCustom>().TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
            if (second % 4 == 2)
                InputFeed.Tap(Key.B);
            GameLoop.StepFor(1);
        }

        static bool IsEnemy(SceneObject one) => one.Get<HealthCustom>()?.IsDeath() == false
            && GameManager.AreEnemies(one, Own.m_Instance);
    }

    /// <summary>
    /// Loses the level if it isn't over, begins it again, and describes the player's tank and all that isn't from the pool.
    /// </summary>
    private Dictionary<string, string> TryAgain()
    {
        if (!Rules.MatchOver)
            Rules.ObjectiveFailed(Rules.objectives[0]);
        StepUntil(static () => Windows.m_LevelEndPlayer!.Object.Active, 20);
        GameLoop.StepFor(4);
        GameManager.Instance!.HandlePlayAgain();
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        GameLoop.StepFor(1);
        var pool = Pool.Require(Util.k_Pool);
        var own = Own.m_Instance;
        return UnitState.OfAll(root => (root == own || !pool.Holds(root)) && !Others.Contains(root.Name))
            .Concat(UnitState.OfClasses()).ToDictionary();
    }
}
