using Ironvale.Match.Objectives;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Match.Rules;

/// <summary>
/// The rules of a campaign level. The player has a few lives to achieve the first objective, which decides the level. Each
/// achieved objective earns a star. The stars of a won level are saved in the profile, together with its rewards.
/// </summary>
public sealed partial class SinglePlayerRulesProcessor : OfflineRulesProcessor
{
    // Seconds until a destroyed tank comes back, and the points of its shield then.
    private const float k_RespawnSeconds = 2.5f;
    private const float k_RespawnShield = 50;

    /// <summary>The level's objectives. The first one decides the level.</summary>
    public Objective[] m_Objectives { get; set; } = [];

    /// <summary>
    /// How often the tank comes back in one play of the level, without the extra life by <see cref="Continue"/>.
    /// </summary>
    public sbyte m_lives { get; set; } = 3;

    /// <summary>The causes of the player's losses in this play.</summary>
    public Losses Losses { get; } = new();

    /// <summary>Where the player has been in this play, and comes back after a loss.</summary>
    internal Trail Trail { get; } = new();

    public Objective[] objectives => m_Objectives;

    public int numberOfObjectives => m_Objectives.Length;

    /// <summary>
    /// Whether a lost level can be continued with one more life. It can't if the player failed the first objective, such as by
    /// losing a target that had to be protected.
    /// </summary>
    public bool CanContinue { get; private set; }

    public bool missionSuccessfullyCompleted => !m_MissionFailed && MatchOver;

    public override string GetRoundMessage() => GameSettings.Instance?.map?.name ?? "";

    public override string GetGameEndText() =>
        Strings.GetValue(missionSuccessfullyCompleted ? "Global.WinsThenGame" : "Global.GameOver");

    /// <summary>
    /// Whether two units are on different sides. All enemies in a level are on one side, against the player and the units that
    /// the player protects.
    /// </summary>
    public override bool AreOpponents(SceneObject one, SceneObject other) =>
        !(IsOfLevel(one) && IsOfLevel(other)) && !(IsOfPlayer(one) && IsOfPlayer(other)) && base.AreOpponents(one, other);

    /// <summary>
    /// Units of a later part of the level neither fight nor are attacked before it begins. After a victory no unit fights, so
    /// that the winner isn't destroyed while the result is shown.
    /// </summary>
    public override bool HaveTruce(SceneObject one, SceneObject other) =>
        missionSuccessfullyCompleted || StageShield.Covers(one) || StageShield.Covers(other);

    /// <summary>
    /// Enemies in a level can't pick up items. Otherwise guards beside a box that repairs vehicles would be repaired again and
    /// again.
    /// </summary>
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

    /// <summary>Brings the player's tank back once more. The number of lives stays the same.</summary>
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

    /// <summary>Ends the level if the objective is the one that decides it.</summary>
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

    /// <summary>Saves in the profile which objectives were achieved in this play.</summary>
    public void SaveObjectives()
    {
        // The profile is read again, since the player may have signed in during the level.
        var achieved = FindAchieved();
        for (var i = 0; i < m_Objectives.Length; i++)
            achieved[i] |= m_Objectives[i].lockState == LockState.NewlyUnlocked;
        PlayerDataManager.Instance?.SaveDataAsync();
    }

    /// <summary>Reads which objectives were achieved before. Menus create the rules too, to show their objectives.</summary>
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

    protected override void OnFrame()
    {
        if (m_gameManager?.state == GameState.Playing && GameManager.OwnTank is { } own)
            Trail.Follow(own);
    }

    /// <summary>
    /// Returns the profile's own list, which says for each objective whether it is achieved. Changes to it are saved with the
    /// profile.
    /// </summary>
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
