using System.Text;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Profile;

namespace Ironvale.Match.Rules;

/// <summary>
/// Base of a mode's rules: when rounds begin and end, who scores and wins, and which messages players see. The match manager
/// calls the methods. It reports events on the server only, unless noted.
/// </summary>
public class RulesProcessor : Component
{
    /// <summary>Seconds in which the player of a destroyed tank can choose a vehicle, before the tank returns.</summary>
    public const float m_RespawnTime = 5;

    protected GameManager? m_gameManager { get; private set; }

    protected TankManager? m_winner { get; set; }

    /// <summary>Whether the match is decided.</summary>
    public bool MatchOver { get; protected set; }

    /// <summary>The colours of the sides from which players choose; empty when each player fights alone.</summary>
    public virtual Color[] Sides => [];

    /// <summary>The score that wins the match; 0 where no score does.</summary>
    public virtual int ScoreTarget => 0;

    /// <summary>
    /// Whether players wait for the end of the round because they are out of it. Bots then seek the decision instead of hiding.
    /// </summary>
    public virtual bool IsEndAwaited => false;

    /// <summary>Whether the next round can begin. Asked in every frame before a round.</summary>
    public virtual bool canStartGame => true;

    public virtual TankManager? winner => m_winner;

    public virtual bool hasWinner => m_winner is not null;

    /// <summary>
    /// The name of the winning side, or of the winner's tank object; null if there is none. A fixed name that nothing uses.
    /// </summary>
    public virtual string? WinnerId => hasWinner ? m_winner!.m_PlayerIdentity?.Name : null;

    /// <summary>The key of the text that follows scores on the leaderboard.</summary>
    public virtual string sufiLeaderboard => "Geral.Killed";

    /// <summary>Sets the match manager. Later calls don't change it.</summary>
    public void SetGameManager(GameManager manager) => m_gameManager ??= manager;

    /// <summary>Returns the bot that leaves a full match for a player, or null if there is none.</summary>
    /// <param name="player">The name that the player will have.</param>
    /// <param name="wanted">The colour that the player wants.</param>
    public virtual TankManager? FindBotToReplace(string player, Color wanted) => GameManager.Bots.FirstOrDefault();

    /// <summary>Returns the colour of a new tank.</summary>
    /// <param name="wanted">The colour that the player wants.</param>
    /// <param name="inPlaceOf">The bot that will leave for the new tank; null if none will.</param>
    public virtual Color ChooseColor(Color wanted, TankManager? inPlaceOf) => wanted;

    /// <summary>
    /// Returns the side whose colour a player has chosen, or null if that side is full or no side has the colour.
    /// </summary>
    public virtual Color? FindSide(Color wanted) => null;

    /// <summary>
    /// Returns the side whose name and colour a player sees for the given side, or null if no side has that colour. The first
    /// side and the player's own are shown swapped, so that all players see their own side as the first one.
    /// </summary>
    /// <param name="side">The colour of the side.</param>
    /// <param name="own">The colour of the player's own side.</param>
    public virtual Team? FindSideAsSeen(Color side, Color own) => null;

    /// <summary>
    /// Whether two units are on different sides. Only the match manager calls this; other code calls
    /// <see cref="GameManager.AreOpponents"/>, which also accepts objects that belong to a unit, such as mines.
    /// </summary>
    public virtual bool AreOpponents(SceneObject one, SceneObject other) => AreOpponentsByNature(one, other);

    /// <summary>Whether two opponents don't fight at present.</summary>
    public virtual bool HaveTruce(SceneObject one, SceneObject other) => false;

    /// <summary>Whether tanks of these colours fight for the same side.</summary>
    public virtual bool AreOneSide(Color one, Color other) => false;

    /// <summary>Whether a vehicle may pick up the items on the map.</summary>
    public virtual bool MayTakeItems(SceneObject vehicle) => true;

    /// <summary>
    /// Whether two units are opponents where no mode says otherwise. The tanks of players and bots are opponents of all others.
    /// Soldiers of one layer are on one side, and so are all other vehicles.
    /// </summary>
    internal static bool AreOpponentsByNature(SceneObject one, SceneObject other) =>
        one.Layer != other.Layer || one.Layer is not (GameLayers.Vehicles or GameLayers.Terrorist or GameLayers.Military);

    /// <summary>Returns the message, with markup, that all players see when a round begins.</summary>
    public virtual string GetRoundMessage() => "";

    /// <summary>Returns the message, with markup, that all players see when the match is over.</summary>
    public virtual string GetGameEndText() => GameEndText(m_winner?.m_ColoredPlayerText);

    /// <summary>Whether the round is over. Asked in every frame of a round.</summary>
    public virtual bool IsEndOfRound() => false;

    /// <summary>
    /// Called when the match begins: all players are ready, or those who are have waited long enough for the others.
    /// </summary>
    public virtual void MatchStart() { }

    /// <summary>
    /// Called on the server and on each client when a round starts: twice on a device that is both, so a second call must do no
    /// harm.
    /// </summary>
    public virtual void StartRound() { }

    /// <summary>Called when the tanks may move.</summary>
    public virtual void RoundPlaying() { }

    public virtual void MatchEnd() { }

    /// <summary>Called on the server and on each client when a tank is destroyed.</summary>
    public virtual void TankDies(TankManager tank, TankManager? byTank)
    {
        tank.m_Health?.m_LastEnemyAttack?.Get<IHandleKiller>()?.HandleKiller();
        if (tank is { m_PlayerIdentity: { IsLocalPlayer: true } identity, m_LandVehicle: { } vehicle }
            && ServersWord.CanHaveWorn())
            PlayerDataManager.Instance?.decDurabilitySelectTank(
                vehicle.vehicleID, identity.m_UserID, KvRemoteSettings.DarabilityCostPerDies);
    }

    /// <param name="killer">The tank that destroyed the other one; null if none in <see cref="GameManager.s_Tanks"/> did.</param>
    /// <param name="killed">The destroyed tank; never the killer itself.</param>
    /// <param name="weapon">The weapon that destroyed it.</param>
    public virtual void HandleKillerScore(TankManager? killer, TankManager killed, Weapon weapon) =>
        checkAchievement(killer, killed, weapon);

    public virtual void HandleSuicide(TankManager killer) => killer.DecrementScore();

    public virtual void TankConnected(TankManager tank) { }

    /// <summary>Called on the server and on each client when a tank has left the match.</summary>
    public virtual void TankDisconnected(TankManager tank) { }

    /// <summary>Called at the end of a round, before the match manager checks whether the match is over.</summary>
    public virtual void HandleRoundEnd() { }

    /// <summary>Returns the message, with markup, that all players see before another round follows.</summary>
    public virtual string GetRoundEndText() => "";

    /// <summary>Called when the player has chosen to continue a lost mission.</summary>
    public virtual void Continue() { }

    /// <summary>
    /// Sends this mode's own statistics when the player of this device leaves early. Returns false if the mode has none, so that
    /// the usual ones are sent.
    /// </summary>
    public virtual bool ReportQuit() => false;

    /// <summary>
    /// Called on a client for each tank of this device, after the connection to the match was lost and restored.
    /// </summary>
    public virtual void TankReconnected(TankManager tank) { }

    /// <summary>
    /// Returns the rows of the leaderboard, the best first. Of players with equal scores, the one who had it first is ahead.
    /// </summary>
    public virtual List<LeaderboardElement> GetLeaderboardElements() =>
        Rank(GameManager.s_Tanks.OrderBy(static tank => tank.ScoredAt).Select(tank => new LeaderboardElement(
            tank.m_PlayerIdentity!.NetId, tank.GetName(), tank.m_PlayerIdentity.m_Color, 0, tank.m_Score,
            sufiLeaderboard)));

    /// <summary>Sends clients the current leaderboard.</summary>
    public virtual void RegenerateHUDScoreList() => m_gameManager?.UpdateScore([.. GetLeaderboardElements()]);

    /// <summary>Makes the camera follow this device's own tanks again.</summary>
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
            message.Append($"<size=10><color=#{row.Color.ToHex()[..6]}>{row.Description}</color> : {row.Score} ")
                .Append("[@#<null(Geral.Wins)>@#]</size>\n");
        }
    }

    public static int LeaderboardSort(LeaderboardElement player1, LeaderboardElement player2) => player2.Score - player1.Score;

    protected string GameEndText(string? winnerName)
    {
        var text = new StringBuilder($"{winnerName} [@#<null(Global.WinsThenGame)>@#]\n\n");
        WriteLeaderBoradText(text);
        return text.ToString();
    }

    /// <summary>Sorts the rows and numbers them. Rows with equal scores keep their order.</summary>
    protected static List<LeaderboardElement> Rank(IEnumerable<LeaderboardElement> rows) =>
        [.. rows.Order(Comparer<LeaderboardElement>.Create(LeaderboardSort))
            .Select(static (row, index) => row with { position = index + 1 })];

    private static void checkAchievement(TankManager? killer, TankManager killed, Weapon weapon)
    {
        if (killer is not { m_IsBot: false, m_PlayerIdentity: { } identity })
            return;
        if (killed.m_LandVehicle?.m_VehicleType is VehicleType.AttackTank or VehicleType.AttackVehicle)
            identity.ReportDeed(Deed.DestroyTank);
        if (weapon == Weapon.Fire)
            identity.ReportDeed(Deed.DestroyWithFire);
        else if (weapon == Weapon.TankMine)
            identity.ReportDeed(Deed.DestroyWithMine);
    }
}
