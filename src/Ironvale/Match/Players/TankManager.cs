using Ironvale.Combat.Ai;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>
/// The record that the server and each client keep of one tank of the match: its components, its driver and its deaths. It stays
/// when the tank is destroyed, and brings the tank back.
/// </summary>
public sealed partial class TankManager
{
    // The metres around its spawn point in which a tank still counts as standing there.
    private const float k_Place = 3;

    private bool m_markSelfDestroy;
    private SpawnPoint? m_SpawnPoint;

    public required SceneObject m_Instance { get; init; }

    /// <summary>The player's name in the player's colour.</summary>
    public string m_ColoredPlayerText { get; private set; } = "";

    /// <summary>Whether a bot drives the tank now.</summary>
    public bool m_IsBot { get; private set; }

    public LandVehicle? m_LandVehicle { get; private set; }

    public Shooting? m_Shooting { get; private set; }

    public Health? m_Health { get; private set; }

    public PlayerIdentity? m_PlayerIdentity { get; private set; }

    public PlayMove? m_PlayMove { get; private set; }

    public BotMove? m_botMove { get; private set; }

    public AutoFire? autoFire { get; private set; }

    public BehaviourTree? behaviorTree { get; private set; }

    public bool m_enabledMoviment { get; private set; }

    /// <summary>Whether the tank was created for a player, even if a bot drives it now.</summary>
    public bool isHumanPlayer { get; private set; }

    /// <summary>
    /// On the server: whether the match was full when this player came. If there was a bot, the player's tank replaced it.
    /// </summary>
    internal bool CameWhenFull { get; set; }

    public int deadCount { get; private set; }

    /// <summary>The score. It is only valid on the server; clients get it with the leaderboard.</summary>
    public short m_Score { get; private set; }

    /// <summary>The time of the last change of the score.</summary>
    public double ScoredAt { get; private set; }

    public bool IsAlive => m_Health is { } health && !health.IsDeath();

    private bool IsOurs => m_PlayerIdentity is { IsLocalPlayer: true };

    public string GetName() => m_PlayerIdentity?.m_PlayerName ?? "";

    /// <summary>
    /// The opponents that the tank has destroyed in a team battle, and its own losses. The server and each client count them.
    /// </summary>
    public (int Kills, int Losses) Tally { get; private set; }

    public void CountKill() => Tally = Tally with { Kills = Tally.Kills + 1 };

    public void CountLoss() => Tally = Tally with { Losses = Tally.Losses + 1 };

    public void IncrementScore() => ChangeScore(1);

    public void DecrementScore() => ChangeScore(-1);

    public void SetLeader(bool leader) => m_PlayerIdentity?.SetLeader(leader);

    /// <summary>Fills the record from the tank's components, and gives the tank its player's data.</summary>
    public void Setup(
        byte playerNumber, PlayerCard player, bool enable, bool movimentEnable, Template? dustTerrain, bool showPatentDecal)
    {
        var bot = player.Controller < 0;
        m_IsBot = bot;
        isHumanPlayer = !bot;
        deadCount = 0;
        FindParts();
        if (m_Shooting is not null)
            m_Shooting.playChargingClip = false;
        if (GameLoop.IsWatched && m_LandVehicle is { m_refRightDustTrail: null })
            m_LandVehicle.SetupDustTrail(dustTerrain);
        behaviorTree?.Stop();
        m_botMove?.configBotOrPlayer(bot);
        if (enable && IsAlive)
            Enable(movimentEnable);
        else
            Disable();
        m_ColoredPlayerText = $"<color=#{player.Colour.ToHex()[..6]}>{player.Name}</color>";
        if (m_PlayerIdentity is not { } identity)
            return;
        identity.m_Color.Value = player.Colour;
        identity.m_PlayerName.Value = player.Name;
        identity.m_PlayerNumber.Value = playerNumber;
        identity.m_LocalID.Value = player.Controller;
        identity.m_UserID.Value = player.UserId;
        identity.tankManager = this;
        identity.showPatentDecal = showPatentDecal;
        identity.patent = (byte)player.Rank;
        identity.durability = (byte)player.Vehicle.durability;
        identity.decal = player.Vehicle.decal;
        identity.skin = player.Vehicle.skin;
    }

    /// <summary>Whether the tank still stands where it entered the battle.</summary>
    internal bool IsAtSpawnPoint =>
        m_SpawnPoint.Alive() is { } point && Vector3.Distance(point.Position, m_Instance.Position) < k_Place;

    /// <summary>Remembers the spawn point that the tank was given, and ends the tank's reservation of the former one.</summary>
    internal void TakeSpawnPoint(SpawnPoint? point)
    {
        // Another tank may have been given the former spawn point since.
        if (m_SpawnPoint.IsAlive() && m_SpawnPoint != point
            && !GameManager.s_Tanks.Any(tank => tank != this && tank.m_SpawnPoint == m_SpawnPoint))
            m_SpawnPoint.Release();
        m_SpawnPoint = point;
        if (point is not null)
            CameAt = m_enabledMoviment ? Clock.GameTime : double.PositiveInfinity;
    }

    /// <summary>Ends the record. The tank's object may be used again later, with another record.</summary>
    internal void Forget()
    {
        TakeSpawnPoint(null);
        if (m_Health is not null)
            m_Health.onDeath -= OnDeath;
    }

    private void ChangeScore(short change)
    {
        m_Score += change;
        ScoredAt = Clock.GameTime;
    }

    private void FindParts()
    {
        m_LandVehicle = m_Instance.Get<LandVehicle>();
        m_Shooting = m_Instance.Get<Shooting>();
        m_Health = m_Instance.Get<Health>();
        if (m_Health is not null)
        {
            // On a client, this method may run again for the same tank, but the handler must be registered only once.
            m_Health.onDeath -= OnDeath;
            m_Health.onDeath += OnDeath;
        }
        autoFire = m_Instance.Get<AutoFire>();
        m_PlayerIdentity = m_Instance.Get<PlayerIdentity>();
        m_PlayMove = m_Instance.Get<PlayMove>();
        behaviorTree = m_Instance.Get<BehaviourTree>();
        m_botMove = m_Instance.Get<BotMove>();
    }
}
