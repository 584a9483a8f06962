using Ironvale.Combat.Items;
using Ironvale.Combat.Scenery;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Match.Objectives;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Match.Rules;

/// <summary>Starts each attempt at the level with full lives, reset objectives and the original scene.</summary>
public sealed partial class SinglePlayerRulesProcessor
{
    private bool m_firstPassStartRound = true;
    private long m_startedInFrame = -1;

    public override void StartRound()
    {
        // On a host, the server and the client both start the round in the same frame; only the first call counts.
        if (m_startedInFrame == Clock.Frame)
            return;
        m_startedInFrame = Clock.Frame;

        ReportStart();
        m_MissionFailed = false;
        MatchOver = false;
        Prizes = [];
        HasCompletedStars = false;
        foreach (var objective in m_Objectives)
            objective.OnRoundStart();
        PlaceTanks();
        Losses.Watch(playerTank.Find(static tank => tank.m_PlayerIdentity is { IsLocalPlayer: true })?.m_Health);
        RestartAreas();
        if (m_gameManager is { spawner: true } && !m_firstPassStartRound)
            ResetScene(m_gameManager);
        m_firstPassStartRound = false;
    }

    private static void ReportStart()
    {
        if (GameSettings.Instance is { map: { } map } settings && PlayerDataManager.Instance is { } player)
            AnalyticsManager.LevelStart(map.itemId, settings.mapIndex, player.SelectedTank);
        MatchReports.ReportInventory();
    }

    private void PlaceTanks()
    {
        // All spawn points count as free: objects of the last attempt that still stand on them are removed afterwards.
        SpawnManager.Instance?.FreeAll();
        Trail.Clear();
        foreach (var tank in playerTank.ToArray())
        {
            tank.m_Health?.lives = m_lives;
            tank.m_Instance.Get<Combat.Weapons.SecondaryWeapon>()?.RestoreCountSecondaryWeapons();
            m_gameManager?.RespawnTank(tank, enableTank: false, respawnTime: 0);
        }
    }

    private void RestartAreas()
    {
        if (m_gameManager?.Object.Get<AssingObjetiveArea>() is not { } assignment)
            return;
        foreach (var area in assignment.objetiveAreas)
        {
            foreach (var objective in area.objectives)
                objective.OnRoundStart();
            area.Object.Active = false;
        }
        assignment.ResetBehaviorTreeGM();
    }

    /// <summary>Removes everything that the last attempt has left, and places the scene's units again.</summary>
    private static void ResetScene(GameManager match)
    {
        if (Pool.Find(Util.k_Pool) is not { } pool)
            return;
        match.UnSpawnObjectScene();
        SceneObject[] leftovers =
        [
            .. GameManager.s_EntityGame,
            .. artefactUnit.s_List.Select(static unit => unit.Object),
            .. CoinParty.s_List.Select(static shower => shower.Object),
            .. Engine.Objects.Scenes.FindAll<Combat.Mines.MineActivation>().Select(static mine => mine.Object),
        ];
        foreach (var left in leftovers)
        {
            if (pool.IsTaken(left) && left.Get<NetObject>() is { IsLocalPlayer: false })
                Util.RemoveNetworkInstance(left);
        }
        foreach (var mark in DecalPool.s_List.ToArray())
            mark.Despawn();
        foreach (var prop in Engine.Objects.Scenes.FindAll<Combat.Scenery.ImpactedEfect>())
            prop.StandUp();
        // The targets return to the pool. Without this, their marks would follow them when they are used again.
        foreach (var arrow in MissionMark.s_List.FindAll(static arrow => arrow.Targets.Count > 0))
            arrow.Object.Destroy();
        match.SpawnObjectScene();
    }
}
