using System.Text;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Profile;

namespace Ironvale.Match.Rules;

/// <summary>
/// What differs from mode to mode: when rounds begin and end, who scores and who wins, and what players are told. The match
/// manager calls the hooks, on the server unless noted.
/// </summary>
public class RulesProcessor : Component
{
    /// <summary>Seconds between a death and the return, in which players choose a vehicle.</summary>
    public const float m_RespawnTime = 5;

    protected GameManager? m_gameManager { get; private set; }

    protected TankManager? m_winner { get; set; }

    /// <summary>Whether the match is decided.</summary>
    public bool MatchOver { get; protected set; }

    /// <summary>The colours of the sides between which players choose; empty when each fights for himself.</summary>
    public virtual Color[] Sides => [];

    /// <summary>What wins the match.</summary>
    public virtual int ScoreTarget => 0;

    /// <summary>Asked every frame before a round.</summary>
    public virtual bool canStartGame => true;

    public virtual TankManager? winner => m_winner;

    public virtual bool hasWinner => m_winner is not null;

    /// <summary>Names who has won; null for nobody.</summary>
    public virtual string? WinnerId => hasWinner ? m_winner!.m_PlayerIdentity?.Name : null;

    /// <summary>Key of the text that follows scores on the leaderboard.</summary>
    public virtual string sufiLeaderboard => "Geral.Killed";

    /// <summary>The first manager stays.</summary>
    public void SetGameManager(GameManager manager) => m_gameManager ??= manager;

    /// <summary>The bot that leaves a full match for a player; null when there is none.</summary>
    /// <param name="player">The name that the player will have.</param>
    public virtual TankManager? FindBotToReplace(string player) => GameManager.Bots.FirstOrDefault();

    /// <summary>The colour of a new tank.</summary>
    /// <param name="wanted">By its player.</param>
    /// <param name="inPlaceOf">The bot that will leave for it, if there is one.</param>
    public virtual Color ChooseColor(Color wanted, TankManager? inPlaceOf) => wanted;

    /// <summary>The side that a player has chosen by its colour; null when it is full, or that is no side's.</summary>
    public virtual Color? FindSide(Color wanted) => null;

    /// <summary>
    /// Whether two units fight each other. Everybody else asks <see cref="GameManager.AreEnemies"/>, which knows what belongs to
    /// whom.
    /// </summary>
    public virtual bool AreEnemies(SceneObject one, SceneObject other) => AreEnemiesByNature(one, other);

    /// <summary>Whether tanks of these colours fight for the same side.</summary>
    public virtual bool AreOneSide(Color one, Color other) => false;

    /// <summary>Whether a vehicle gets what lies about on the map.</summary>
    public virtual bool MayTakeItems(SceneObject vehicle) => true;

    /// <summary>Players fight everybody. Soldiers of one side hold together, and so do the vehicles that a map brings.</summary>
    internal static bool AreEnemiesByNature(SceneObject one, SceneObject other) =>
        one.Layer != other.Layer || one.Layer is not (GameLayers.Vehicles or GameLayers.Terrorist or GameLayers.Military);

    /// <summary>Markup that all players see when a round begins.</summary>
    public virtual string GetRoundMessage() => "";

    /// <summary>Markup that all players see when the match is over.</summary>
    public virtual string GetGameEndText() => GameEndText(m_winner?.m_ColoredPlayerText);

    /// <summary>Asked every frame of a round.</summary>
    public virtual bool IsEndOfRound() => false;

    /// <summary>All players are there.</summary>
    public virtual void MatchStart() { }

    /// <summary>On every peer, on a host twice: so it must do no harm again.</summary>
    public virtual void StartRound() { }

    /// <summary>Tanks may move.</summary>
    public virtual void RoundPlaying() { }

    public virtual void MatchEnd() { }

    /// <summary>On every peer.</summary>
    public virtual void TankDies(TankManager tank, TankManager? byTank)
    {
        tank.m_Health?.m_LastEnemyAttack?.Get<IHandleKiller>()?.HandleKiller();
        if (tank is { m_PlayerIdentity: { IsLocalPlayer: true } identity, m_LandVehicle: { } vehicle })
            PlayerDataManager.Instance?.decDurabilitySelectTank(
                vehicle.vehicleID, identity.m_UserID, KvRemoteSettings.DarabilityCostPerDies);
    }

    /// <param name="killer">Null when nobody's tank did it.</param>
    /// <param name="killed">Any tank but the killer.</param>
    /// <param name="weapon">What it died of.</param>
    public virtual void HandleKillerScore(TankManager? killer, TankManager killed, Weapon weapon) =>
        checkAchievement(killer, killed, weapon);

    public virtual void HandleSuicide(TankManager killer) => killer.DecrementScore();

    public virtual void TankConnected(TankManager tank) { }

    /// <summary>On every peer, when the tank is no longer listed.</summary>
    public virtual void TankDisconnected(TankManager tank) { }

    /// <summary>Before the match manager asks whether the match is over.</summary>
    public virtual void HandleRoundEnd() { }

    /// <summary>Markup that all players see when another round follows.</summary>
    public virtual string GetRoundEndText() => "";

    /// <summary>A lost mission goes on.</summary>
    public virtual void Continue() { }

    /// <summary>
    /// On the device of a player who gives up: tells the statistics what is worth knowing in this mode. False for the usual.
    /// </summary>
    public virtual bool ReportQuit() => false;

    /// <summary>On a client that is back in the match, for each tank that is its own again.</summary>
    public virtual void TankReconnected(TankManager tank) { }

    /// <summary>Sorted, the best first.</summary>
    public virtual List<LeaderboardElement> GetLeaderboardElements() =>
        Rank(GameManager.s_Tanks.Select(tank => new LeaderboardElement(
            tank.m_PlayerIdentity!.NetId, tank.GetName(), tank.m_PlayerIdentity.m_Color, 0, tank.m_Score,
            sufiLeaderboard)));

    /// <summary>Sends everyone the current leaderboard.</summary>
    public virtual void RegenerateHUDScoreList() => m_gameManager?.UpdateScore([.. GetLeaderboardElements()]);

    /// <summary>Gives the camera back to this device's own tanks.</summary>
    public static void buildCameraControl()
    {
        CameraControl.clearLocalPlayer();
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank is { m_PlayerIdentity.IsLocalPlayer: true, m_Health: { } health })
                CameraControl.addLocalPlayer(health);
        }
    }

    public void WriteLeaderBoradText(StringBuilder message)
    {
        foreach (var row in GetLeaderboardElements())
        {
            var what = $"[@#<null({row.sufix},{row.Score})>@#]";
            message.Append($"<size=10><color=#{row.Color.ToHex()[..6]}>{row.Description}</color> : {row.Score} {what}</size>\n");
        }
    }

    public static int LeaderboardSort(LeaderboardElement player1, LeaderboardElement player2) => player2.Score - player1.Score;

    protected string GameEndText(string? winnerName)
    {
        var text = new StringBuilder($"{winnerName} [@#<null(Global.WinsThenGame)>@#]\n\n");
        WriteLeaderBoradText(text);
        return text.ToString();
    }

    /// <summary>Sorts the rows and numbers them. Equal scores keep their order.</summary>
    protected static List<LeaderboardElement> Rank(IEnumerable<LeaderboardElement> rows) =>
        [.. rows.Order(Comparer<LeaderboardElement>.Create(LeaderboardSort))
            .Select(static (row, index) => row with { position = index + 1 })];

    private static void checkAchievement(TankManager? killer, TankManager killed, Weapon weapon)
    {
        if (killer is not { m_IsBot: false, m_PlayerIdentity: { } identity })
            return;
        if (killed.m_LandVehicle?.m_VehicleType is VehicleType.AttackTank or VehicleType.AttackVehicle)
            identity.ReportAchievement(GameConsts.achievement_invincible);
        if (weapon == Weapon.Fire)
            identity.ReportAchievement(GameConsts.achievement_fire_master);
        else if (weapon == Weapon.TankMine)
            identity.ReportAchievement(GameConsts.achievement_minefield);
    }
}
