using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Combat.Items;

/// <summary>
/// Lets an object drop coins when it dies. The client or server that controls the object chooses their number. What a player's
/// vehicle drops is taken from the coins that the player has collected in this round.
/// </summary>
public sealed class CoinsOnDead : Component
{
    // The seconds for which the player reads how many coins the vehicle has dropped.
    private const float k_Shown = 4;

    private HealthCustom m_Health = null!;
    private bool m_isOwed;

    /// <summary>The template of the shower of coins.</summary>
    public Template? m_PrefabEfect { get; set; }

    public int minCoins { get; set; } = 5;

    public int maxCoins { get; set; } = 10;

    /// <summary>
    /// The share of the usual number of coins that the vehicle of a human player drops. The player pays for them. A bot's vehicle
    /// drops the full number, and its coins are free.
    /// </summary>
    public float shareOfPlayers { get; set; } = 1;

    /// <summary>
    /// Whether the player who destroys the object collects its coins from any distance, and before anybody else.
    /// </summary>
    public bool fliesToVictor { get; set; }

    private float Share => Object.Get<PlayerIdentity>() is { m_LocalID.Value: >= 0 } ? shareOfPlayers : 1;

    protected override void OnCreated()
    {
        m_Health = Object.Require<HealthCustom>();
        m_Health.onDeath += OnDeath;
    }

    protected override void OnEnabled() => m_isOwed = false;

    [HandlesMessage(KVOMsgType.MsgCoinsOnDead, NetSender.Owner, 6)]
    private static void HandleRemote(NetMessage message)
    {
        var netId = message.Reader.ReadPacked();
        var count = message.Reader.ReadByte();
        if (NetServer.Find(netId)?.Object.Get<CoinsOnDead>() is { } dead
            && count >= (int)(dead.minCoins * dead.Share) && count <= (int)(dead.maxCoins * dead.Share))
            dead.Burst(count);
    }

    private void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        m_isOwed = true;
        if (NetClient.Find(pNetIDByEnemy)?.Object is { } killer && killer != Object
            && killer.Get<PlayerIdentity>() is { IsLocalPlayer: true })
            Victories.Add(Position, killer, fliesToVictor);
        if (!m_Health.HasAuthority)
            return;
        // The number is sent as a byte.
        var drawn = RandomSource.Shared.Whole((int)(minCoins * Share), (int)(maxCoins * Share) + 1);
        var count = (byte)Math.Clamp(drawn, 0, byte.MaxValue);
        if (m_Health.IsLocalPlayer && Object.Get<PlayerIdentity>() is { } player
            && PlayerDataManager.Instance?.RemoveRoundCurrency(player.m_UserID, count) is > 0 and var lost)
            WindowsManager.TellNews(Strings.GetValue("Geral.CoinsDropped", lost), k_Shown);
        if (NetServer.IsActive)
            Burst(count);
        else
            Report(count);
    }

    private void Report(byte count)
    {
        if (NetClient.ReadyConnection is not { } connection)
            return;
        var message = NetWriter.Message(KVOMsgType.MsgCoinsOnDead);
        message.WritePacked(m_Health.NetId);
        message.Write(count);
        connection.Send(message);
    }

    /// <summary>On the server: lets the coins come out, once for each death.</summary>
    private void Burst(byte count)
    {
        if (!m_isOwed || count == 0 || m_PrefabEfect is null)
            return;
        m_isOwed = false;
        CoinParty.Burst(m_PrefabEfect, Position, Rotation, count);
    }
}
