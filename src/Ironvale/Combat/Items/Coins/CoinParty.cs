using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>
/// A shower of coins, which bounce and then lie there for some seconds. A vehicle that drives over them collects them. The server
/// creates a list of their velocities, so they fly the same way on all clients. A coin is credited on the collecting player's own
/// device; the server hides it on the others.
/// </summary>
public sealed partial class CoinParty : KvoNetworkBehaviour
{
    private readonly Synced<byte> m_SyncCoinsEmited;
    private readonly Synced<byte> m_avaliableCoins;
    private readonly Synced<float> m_floorHeight;
    private readonly SyncedList<SyncCoin> m_SyncCoins;
    private readonly Action<ushort> CallRpcHideCoin;
    private readonly Action<ushort> CallRpcStartEmiter;

    public CoinParty()
    {
        var state = NewState();
        m_SyncCoinsEmited = state.Field<byte>(1);
        m_avaliableCoins = state.Field<byte>(2);
        m_floorHeight = state.Field<float>(4);
        m_SyncCoins = state.List(8, SyncCoin.Format);
        CallRpcHideCoin = ToEveryone<Action<ushort>>(0x7B41E6D2, RpcHideCoin);
        CallRpcStartEmiter = ToEveryone<Action<ushort>>(0x1FA3570C, RpcStartEmiter);
    }

    /// <summary>All showers of this process, those in the pool too.</summary>
    public static List<CoinParty> s_List { get; } = [];

    /// <summary>The particles of the coins. The system needs room for <see cref="m_maxBufferCoins"/> of them.</summary>
    public ParticleSystem m_coinSystem { get; set; } = null!;

    /// <summary>
    /// The flashes of coins that reflect the light. The system needs room for an eighth of <see cref="m_maxBufferCoins"/>.
    /// </summary>
    public ParticleSystem m_glowSystem { get; set; } = null!;

    /// <summary>The number of coins that come out per second.</summary>
    public float m_emissionRate { get; set; } = 10;

    /// <summary>
    /// The greatest number of coins at the same time. The list of their velocities is sent to each client with each shower.
    /// </summary>
    public ushort m_maxBufferCoins { get; set; } = 1000;

    /// <summary>The least number of seconds for which a coin can be collected.</summary>
    public float m_minLifetime { get; set; } = 10;

    public float m_maxLifetime { get; set; } = 10;

    /// <summary>The least speed of a coin's spin in degrees per second.</summary>
    public float m_minSpin { get; set; } = 100;

    public float m_maxSpin { get; set; } = 360;

    /// <summary>
    /// The speed in metres per second with which a coin starts in a random direction. The same speed is added upwards.
    /// </summary>
    public float m_initialSpeed { get; set; } = 5;

    public float m_gravity { get; set; } = 5;

    /// <summary>The share of its falling speed with which a coin bounces.</summary>
    public float m_bounceFactor { get; set; } = 0.8f;

    /// <summary>Metres from the middle of a tank within which it collects a coin.</summary>
    public float m_collectDistance { get; set; } = 1;

    /// <summary>
    /// Metres from the middle of a tank within which it collects the coins of what its player has destroyed.
    /// </summary>
    public float m_victorDistance { get; set; } = 1;

    public AudioClip? m_collectSound { get; set; }

    public AudioSource? m_AudioSource { get; set; }

    /// <summary>The height of the ground on which the coins bounce, in world coordinates.</summary>
    public float floorHeight { get => m_floorHeight; set => m_floorHeight.Value = value; }

    /// <summary>The number of coins that come out; 0 for an endless shower.</summary>
    public byte AvaliableCoins { get => m_avaliableCoins; set => m_avaliableCoins.Value = value; }

    /// <summary>
    /// Whether the player who destroyed what dropped the coins collects them from any distance, and before anybody else. The
    /// start of the shower sets it as <see cref="CoinsOnDead.fliesToVictor"/> says.
    /// </summary>
    public bool fliesToVictor { get; set; }

    /// <summary>Seconds after which the shower is removed.</summary>
    public float maxLifeTime => m_maxLifetime * MathF.Max(1, Math.Max((int)AvaliableCoins, 1) / m_emissionRate);

    /// <summary>On the server: lets a number of coins come out at a place, and removes them when their time is up.</summary>
    public static void Burst(Template what, Vector3 at, Quaternion turned, byte count)
    {
        if (Pool.Find(Util.k_Pool) is not { } pool)
            return;
        var shower = pool.Take(what, at, turned).Require<CoinParty>();
        // The coins bounce at the height of whatever is below, such as the top of a rock. On the ground, the rock would hide
        // them.
        shower.floorHeight = Probe.Ray(at + Vector3.UnitY, Simulation.Gravity, 20, GameLayers.Scenery, out var ground)
            ? ground.Point.Y
            : 0;
        shower.AvaliableCoins = count;
        NetServer.Spawn(shower.Object);
        shower.StartEmiter();
        shower.ExecuteAfterTime(shower.maxLifeTime, () => Util.RemoveNetworkInstance(shower.Object));
    }

    public override void resetInstance()
    {
        base.resetInstance();
        m_SyncCoinsEmited.SetQuietly(0);
        m_CoinsEmited = 0;
    }

    /// <summary>On the server: lets the coins come out, also on all clients.</summary>
    public void StartEmiter()
    {
        if (!NetServer.IsActive)
        {
            NetLog.Warning("[Server] function 'System.Void Kvo.Ironvale.CoinParty::StartEmiter()' called on client");
            return;
        }
        CallRpcStartEmiter(m_coinID);
    }

    protected override void OnCreated()
    {
        s_List.Add(this);
        m_coins = new Coin[m_maxBufferCoins];
        var random = RandomSource.Shared;
        for (var i = 0; i < m_maxBufferCoins; i++)
        {
            var aside = random.InSphere();
            var direction = aside.LengthSquared() > 1e-6f ? Vector3.Normalize(aside) : Vector3.UnitX;
            m_SyncCoins.Items.Add(new SyncCoin(
                random.Between(m_minLifetime, m_maxLifetime), (direction + Vector3.UnitY) * m_initialSpeed));
        }
    }

    protected override void OnDestroyed() => s_List.Remove(this);

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        m_CoinsEmited = m_SyncCoinsEmited;
    }

    private void RpcStartEmiter(ushort pCoinID)
    {
        m_firstFrame = true;
        m_isOver = false;
        m_CoinsEmited = 0;
        m_toEmit = 0;
        (m_victor, fliesToVictor) = Victories.Take(Position);
        if (NetServer.IsActive)
            m_SyncCoinsEmited.SetQuietly(0);
        else if (pCoinID < m_maxBufferCoins)
            m_coinID = pCoinID;
    }
}
