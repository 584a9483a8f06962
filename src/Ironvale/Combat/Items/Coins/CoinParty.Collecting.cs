using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Combat.Items;

/// <summary>
/// Decides which player gets a coin. The server and each client decide for the tanks that they control, and the server tells the
/// others.
/// </summary>
public sealed partial class CoinParty
{
    // Sounds of coins are at least k_chimeSeconds apart. Within k_runSeconds after another one they are softer.
    private const float k_chimeSeconds = 0.08f;
    private const float k_runSeconds = 0.4f;
    private const float k_runVolume = 0.6f;

    private static readonly List<(TankManager Tank, Vector3 Place)> Collectors = [];

    private static long s_collectorsFoundAt = -1;

    private static double s_chimedAt = double.NegativeInfinity;

    /// <summary>The tank that destroyed what dropped the coins, if a player of this device drives it; otherwise null.</summary>
    private SceneObject? m_victor;

    static CoinParty() => GameLoop.Resetting += static () =>
    {
        s_collectorsFoundAt = -1;
        s_chimedAt = double.NegativeInfinity;
    };

    private void Credit(PlayerIdentity player)
    {
        if (ServersWord.CanHaveFoundCoin())
            PlayerDataManager.Instance?.AddRoundCurrency(player.m_UserID, 1);
        Chime();
    }

    /// <summary>Plays the sound of a coin. In a quick series the sounds are softer, and some are left out.</summary>
    private void Chime()
    {
        var since = Clock.GameTime - s_chimedAt;
        if (since < k_chimeSeconds)
            return;
        s_chimedAt = Clock.GameTime;
        m_AudioSource?.PlayOnce(m_collectSound, since < k_runSeconds ? k_runVolume : 1);
    }

    /// <summary>
    /// Lists the living tanks that this client or server controls, and the places where they collect coins: their own and those
    /// of their collecting drones.
    /// </summary>
    private static void FindCollectors()
    {
        // Several showers of coins call this in each frame.
        if (s_collectorsFoundAt == Clock.Frame)
            return;
        s_collectorsFoundAt = Clock.Frame;
        Collectors.Clear();
        foreach (var tank in GameManager.s_Tanks)
            AddCollector(tank, tank.m_Instance.Position);
        foreach (var collector in CoinCollector.s_List)
        {
            // Drones fly above their owners, but collect coins at the height of the owner.
            if (collector.owner.Alive() is { } owner && owner.Get<PlayerIdentity>()?.tankManager is { } tank)
                AddCollector(tank, collector.Position with { Y = owner.Position.Y });
        }
    }

    private static void AddCollector(TankManager tank, Vector3 place)
    {
        if (tank is { m_PlayerIdentity.HasAuthority: true, m_Instance.ActiveInTree: true, IsAlive: true })
            Collectors.Add((tank, place));
    }

    private TankManager? FindCollector(Vector3 coin)
    {
        if (fliesToVictor && Collectors.Find(one => one.Tank.m_Instance == m_victor).Tank is { } victor)
            return victor;
        var farthest = MathF.Max(m_victorDistance, m_collectDistance);
        foreach (var (tank, place) in Collectors)
        {
            // This is asked for each coin and tank in each frame, and most tanks are far away.
            if (Vector3.DistanceSquared(place, coin) >= farthest * farthest)
                continue;
            var reach = tank.m_Instance == m_victor ? m_victorDistance : m_collectDistance;
            if (Vector3.DistanceSquared(place, coin) < reach * reach)
                return tank;
        }
        return null;
    }

    private void HideEverywhere(ushort slot)
    {
        if (!NetServer.IsActive)
            Report(slot);
        else
            CallRpcHideCoin(slot);
    }

    private void Report(ushort slot)
    {
        if (NetClient.ReadyConnection is not { } connection)
            return;
        var message = NetWriter.Message(KVOMsgType.MsgGetCoin);
        message.WritePacked(NetId);
        message.Write(slot);
        connection.Send(message);
    }

    [HandlesMessage(KVOMsgType.MsgGetCoin, NetSender.Member, 7)]
    private static void HandleRemote(NetMessage message)
    {
        var shower = NetServer.Find(message.Reader.ReadPacked())?.Object.Get<CoinParty>();
        var slot = message.Reader.ReadUShort();
        if (shower is null || slot >= shower.m_coinSystem.Particles.Length)
            return;
        var place = shower.m_coinSystem.Particles[slot].Position;
        // A client can collect only coins within reach of its own tank or of the tank's drones.
        if (GameManager.s_Tanks.Exists(tank =>
            tank.m_Instance.Get<NetObject>()?.Owner == message.Connection && CanCollect(tank.m_Instance, place)))
            shower.CallRpcHideCoin(slot);
    }

    private static bool CanCollect(SceneObject tank, Vector3 coin) => FairPlay.IsWithinReach(tank, coin)
        || CoinCollector.s_List.Exists(drone =>
            drone.owner == tank && FairPlay.IsWithinReach(drone.Object, coin with { Y = drone.Position.Y }));

    private void RpcHideCoin(ushort pSlot)
    {
        // Until its first frame, a shower from the pool still contains the coins of its last use.
        if (m_firstFrame || pSlot >= m_coins.Length || !m_coins[pSlot].IsLive)
            return;
        m_coins[pSlot].IsLive = false;
        FlyTo(pSlot, FindTaker(pSlot));
    }

    /// <summary>
    /// Returns the tank that has probably taken a coin on another device: the nearest one. Null for a coin whose time is almost
    /// up, because it has probably disappeared without being taken.
    /// </summary>
    private TankManager? FindTaker(int slot)
    {
        var coin = m_coinSystem.Particles[slot].Position;
        return m_coins[slot].Lifetime < 1 ? null : GameManager.s_Tanks.Where(static tank => tank.IsAlive)
            .MinBy(tank => Vector3.DistanceSquared(tank.m_Instance.Position, coin));
    }
}
