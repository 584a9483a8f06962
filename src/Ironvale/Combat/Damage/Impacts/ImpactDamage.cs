using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Lets something be run over or rammed. Sits beside its health. The peer that drives the one who rams notices the impact, and
/// tells the server unless it is the server itself.
/// </summary>
public sealed class ImpactDamage : Component, ITouchBegan, ICollisionBegan
{
    /// <summary>What is heavier than so many kilograms hits no harder.</summary>
    private const float k_MaxMass = 900;

    /// <summary>Metres per second with which two can meet head-on.</summary>
    private const float k_MaxSpeed = 50;

    /// <summary>Metres per second with which a soldier may come the other way.</summary>
    private const float k_RunningSpeed = 5;

    /// <summary>Kilograms.</summary>
    private const float k_SoldierMass = 90;

    private const float k_DamagePerMomentum = 0.001f;

    /// <summary>Hull and turret may both touch somebody on the way past him.</summary>
    private const int k_TouchesAtOnce = 2;

    /// <summary>Seconds until a vehicle that has gone past can be back.</summary>
    private const float k_TimeToComeBack = 2;

    private static readonly NetWriter Writer = new();

    // On the server: how often each client's vehicle can still have hit it.
    private readonly Dictionary<uint, Allowance> m_Touches = [];

    private double m_MinTimeToImpact = double.NegativeInfinity;
    private IHealth m_Health = null!;

    /// <summary>Where the damage is done: momentum, damage and who did it.</summary>
    public event Action<Vector3, float, SceneObject>? OnTakenDamage;

    /// <summary>The same where the impact is only reported to the server.</summary>
    public event Action<Vector3, float, SceneObject>? OnPreTakenDamage;

    /// <summary>The layers of those who can hurt it so.</summary>
    public int m_LayerCollider { get; set; }

    /// <summary>Touches of triggers count, instead of collisions.</summary>
    public bool ApplyOnTrigger { get; set; }

    /// <summary>Other parts of the same body, which an impact here spares for a while.</summary>
    public ImpactDamage[] m_DelayImpactObjects { get; set; } = [];

    /// <summary>Seconds for which they are spared.</summary>
    public float M_DalayImpact { get; set; }

    /// <summary>Spares it for so many seconds.</summary>
    public void DelayImpact(float pSeconds) => m_MinTimeToImpact = Clock.GameTime + pSeconds;

    public void OnTouchBegan(Touch touch)
    {
        if (ApplyOnTrigger)
            TakeDamageConditional(touch.Other);
    }

    public void OnCollisionBegan(in Collision collision)
    {
        if (!ApplyOnTrigger)
            TakeDamageConditional(collision.Other);
    }

    protected override void OnCreated() => m_Health = Object.Require<IHealth>();

    [HandlesMessage(KVOMsgType.MsgImpactDamage)]
    private static void HandleRemote(NetMessage message)
    {
        var reader = message.Reader;
        var damaged = NetServer.Find(reader.ReadPacked());
        var enemy = NetServer.Find(reader.ReadPacked());
        var momentum = new Vector3(ReadHalf(reader), ReadHalf(reader), ReadHalf(reader));
        var damage = ReadHalf(reader);
        if (damaged is null || enemy is null || !message.Connection.Owns(enemy.NetId)
            || !float.IsFinite(momentum.X + momentum.Y + momentum.Z + damage))
            return;
        var speed = FairPlay.FastestImpact(enemy.Object, damaged.Object, message.Connection.RoundTripTime);
        if (speed == 0 || damaged.Object.Get<ImpactDamage>() is not { } victim || !victim.CanBeTouched(enemy.NetId))
            return;
        var most = k_MaxMass * MathF.Min(speed + k_RunningSpeed, k_MaxSpeed);
        if (momentum.Length() > most)
            momentum = Vector3.Normalize(momentum) * most;
        damage = Math.Clamp(damage, 0, most * k_DamagePerMomentum);
        victim.Apply(enemy.Object, momentum, damage);
    }

    /// <summary>An impact counts when a touch begins, not for as long as it lasts.</summary>
    private bool CanBeTouched(uint pEnemy)
    {
        if (!m_Touches.TryGetValue(pEnemy, out var touches))
            m_Touches[pEnemy] = touches = new Allowance { Most = k_TouchesAtOnce, PerSecond = 1 / k_TimeToComeBack };
        return touches.Take();
    }

    private static float ReadHalf(NetReader reader) => NetworkUtil.DecompressFloat(reader.ReadUShort());

    private static void SendEventToServer(uint pDamaged, uint pEnemy, Vector3 pMomentum, float pDamage)
    {
        Writer.Rewind();
        Writer.BeginMessage(KVOMsgType.MsgImpactDamage);
        Writer.WritePacked(pDamaged);
        Writer.WritePacked(pEnemy);
        foreach (var number in (ReadOnlySpan<float>)[pMomentum.X, pMomentum.Y, pMomentum.Z, pDamage])
            Writer.Write(NetworkUtil.Compress(number));
        NetClient.ReadyConnection?.Send(Writer, 4);
    }

    private void TakeDamageConditional(Collider pOther)
    {
        if (m_Health.IsDeath() || !m_LayerCollider.IsInLayerMask(pOther.Object) || !Clock.HasPassed(m_MinTimeToImpact, 0)
            || pOther.Entity.Get<NetObject>() is not { HasAuthority: true } enemy)
            return;
        var momentum = CalcImpactDamage(pOther.Body);
        var damage = momentum.Length() * k_DamagePerMomentum;
        var own = Object.Get<NetObject>() ?? (m_Health as HealthProxy)?.m_HealthRef.Net;
        if (NetServer.IsActive || own is null or { HasAuthority: true })
        {
            Apply(enemy.Object, momentum, damage);
            return;
        }
        SpareOthers();
        OnPreTakenDamage?.Invoke(momentum, damage, enemy.Object);
        SendEventToServer(own.NetId, enemy.NetId, momentum, damage);
    }

    /// <summary>The momentum in kg·m/s with which they meet.</summary>
    private Vector3 CalcImpactDamage(Body? pBody)
    {
        if (pBody is null)
            return Vector3.Zero;
        var velocity = pBody.Object.Get<ISpeed>()?.currentSpeed ?? pBody.Velocity;
        var momentum = MathF.Min(pBody.Mass, k_MaxMass) * velocity;
        return Object.Get<Soldier>() is { } soldier ? momentum - soldier.currentSpeed * k_SoldierMass : momentum;
    }

    /// <summary>The server's word counts for everybody, whoever drives the one who is hit.</summary>
    private void Apply(SceneObject pEnemy, Vector3 pMomentum, float pDamage)
    {
        SpareOthers();
        if (NetServer.IsActive)
            m_Health.TakeDamage(pDamage, pEnemy, Weapon.none);
        OnTakenDamage?.Invoke(pMomentum, pDamage, pEnemy);
    }

    private void SpareOthers()
    {
        foreach (var other in m_DelayImpactObjects)
            other.DelayImpact(M_DalayImpact);
    }
}
