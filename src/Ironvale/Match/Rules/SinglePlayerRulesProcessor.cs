using Ironvale.Match.Objectives;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Match.Rules;

/// <summary>
/// A level of the campaign: the player has a few lives to reach the first objective. The others are stars, which the profile
/// keeps. What all that earns is granted by the panel that ends the level.
/// </summary>
public sealed partial class SinglePlayerRulesProcessor : OfflineRulesProcessor
{
    // A tank that comes back after a death.
    private const float k_RespawnSeconds = 2.5f;
    private const float k_RespawnShield = 50;

    /// <summary>The first one decides the level.</summary>
    public Objective[] m_Objectives { get; set; } = [];

    /// <summary>How often the tank may come back in each play of the level.</summary>
    public sbyte m_lives { get; set; } = 3;

    /// <summary>How the player's lives were lost in this play.</summary>
    public Losses Losses { get; } = new();

    public Objective[] objectives => m_Objectives;

    public int numberOfObjectives => m_Objectives.Length;

    /// <summary>
    /// Whether one more life could still win a lost level. Nobody comes back who was to be guarded, or who got away.
    /// </summary>
    public bool CanContinue { get; private set; }

    public bool missionSuccessfullyCompleted => !m_MissionFailed && MatchOver;

    public override string GetRoundMessage() => GameSettings.Instance?.map?.name ?? "";

    public override string GetGameEndText() =>
        Strings.GetValue(missionSuccessfullyCompleted ? "Global.WinsThenGame" : "Global.GameOver");

    /// <summary>All that a level brings holds together against its player, and against whoever drives with him.</summary>
    public override bool AreEnemies(SceneObject one, SceneObject other) =>
        !(IsOfLevel(one) && IsOfLevel(other)) && !(IsOfPlayer(one) && IsOfPlayer(other)) && base.AreEnemies(one, other);

    /// <summary>Guards who stand beside a box would be mended whenever they are nearly beaten.</summary>
    public override bool MayTakeItems(SceneObject vehicle) => !IsOfLevel(vehicle);

    public override void MatchEnd()
    {
        if (!m_MissionFailed)
            SaveObjectives();
        ReportEnd();
    }

    public override void TankDies(TankManager tank, TankManager? byTank)
    {
        if (MatchOver)
            return;
        base.TankDies(tank, byTank);
        if (tank is not { m_PlayerIdentity.IsLocalPlayer: true, m_Health: { } health })
            return;
        if (health.lives > 0)
        {
            health.lives--;
            BringBack(tank);
        }
        else if (playerTank.TrueForAll(static player => !player.IsAlive))
        {
            Decide(failed: true);
            CanContinue = true;
        }
    }

    /// <summary>The tank returns once more; its lives stay as they were.</summary>
    public override void Continue()
    {
        MatchOver = false;
        m_MissionFailed = false;
        foreach (var tank in playerTank.ToArray())
        {
            if (tank is { m_PlayerIdentity.IsLocalPlayer: true })
                BringBack(tank);
        }
    }

    /// <summary>Only the first objective decides.</summary>
    public void ObjectiveAchieved(Objective objective)
    {
        if (objective.isPrimaryObjective)
            Decide(failed: false);
    }

    public void ObjectiveFailed(Objective objective)
    {
        if (objective.isPrimaryObjective)
            Decide(failed: true);
    }

    /// <summary>Keeps in the profile what was reached in this play.</summary>
    public void SaveObjectives()
    {
        // Anew, since the player may have signed in while he fought.
        var achieved = FindAchieved();
        for (var i = 0; i < m_Objectives.Length; i++)
            achieved[i] |= m_Objectives[i].lockState == LockState.NewlyUnlocked;
        PlayerDataManager.Instance?.SaveDataAsync();
    }

    /// <summary>Also in the menu, which copies the rules to tell of their objectives.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        var achieved = FindAchieved();
        for (var i = 0; i < m_Objectives.Length; i++)
        {
            m_Objectives[i].SetRulesProcessor(this);
            if (achieved[i])
                m_Objectives[i].SetPreviouslyUnlocked();
        }
    }

    protected override void OnDestroyed() => Losses.Stop();

    /// <summary>What the profile says of each objective.</summary>
    private List<bool> FindAchieved()
    {
        if (PlayerDataManager.Instance is not { } player || GameSettings.Instance?.map is not { } map)
            return [.. m_Objectives.Select(static _ => false)];
        var achieved = player.GetLevelData(map.itemId).objectivesAchieved;
        if (achieved.Count >= m_Objectives.Length)
            return achieved;
        achieved.AddRange(Enumerable.Repeat(false, m_Objectives.Length - achieved.Count));
        player.SaveDataAsync();
        return achieved;
    }

    private static bool IsOfLevel(SceneObject fighter) =>
        fighter.Layer is GameLayers.Vehicles or GameLayers.Terrorist or GameLayers.Military;

    private static bool IsOfPlayer(SceneObject fighter) => fighter.Layer == GameLayers.Players;

    private void Decide(bool failed)
    {
        m_winner = failed ? null : playerTank.FirstOrDefault();
        MatchOver = true;
        m_MissionFailed = failed;
        CanContinue = false;
    }

    private void BringBack(TankManager tank) => m_gameManager?.RespawnTank(
        tank, enableTank: true, k_RespawnSeconds, k_RespawnShield, randomPoint: false, spawnPointIndex: -1);

    private void ReportEnd()
    {
        if (GameSettings.Instance is not { map: { } map } settings)
            return;
        var score = PlayerDataManager.Instance?.roundScore ?? 0;
        var seconds = (uint)MathF.Round(MathF.Max(m_gameManager?.matchTime ?? 0, 0));
        if (hasWinner)
            AnalyticsManager.LevelComplete(map.itemId, settings.mapIndex, score, seconds);
        else
            AnalyticsManager.LevelFail(map.itemId, settings.mapIndex, score, seconds);
    }
}
