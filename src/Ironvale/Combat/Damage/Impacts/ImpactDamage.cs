using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Damages a unit when a vehicle rams it or runs over it. The component's object must also have an <see cref="IHealth"/>. The
/// client or server that controls the ramming vehicle detects the impact. A client reports it to the server if another device
/// controls the unit.
/// </summary>
public sealed class ImpactDamage : Component, ITouchBegan, ICollisionBegan
{
    /// <summary>The greatest mass in kilograms that counts in an impact.</summary>
    private const float k_MaxMass = 900;

    /// <summary>The greatest speed in metres per second at which two vehicles can approach each other.</summary>
    private const float k_MaxSpeed = 50;

    /// <summary>The greatest speed in metres per second at which a soldier runs towards the vehicle.</summary>
    private const float k_RunningSpeed = 5;

    /// <summary>The mass of a soldier in kilograms.</summary>
    private const float k_SoldierMass = 90;

    private const float k_DamagePerMomentum = 0.001f;

    /// <summary>
    /// The number of impacts that can happen at the same time: a vehicle's hull and turret may both touch a unit.
    /// </summary>
    private const int k_TouchesAtOnce = 2;

    /// <summary>Seconds until a vehicle that has passed a unit can ram it again.</summary>
    private const float k_TimeToComeBack = 2;

    private static readonly NetWriter Writer = new();

    // On the server: limits how often each client's vehicle can hit this unit.
    private readonly Dictionary<uint, Allowance> m_Touches = [];

    private double m_MinTimeToImpact = double.NegativeInfinity;
    private IHealth m_Health = null!;

    /// <summary>Raised when an impact is applied, with the momentum, the damage and the ramming vehicle.</summary>
    public event Action<Vector3, float, SceneObject>? OnTakenDamage;

    /// <summary>Raised instead of <see cref="OnTakenDamage"/> on a client that only reports the impact to the server.</summary>
    public event Action<Vector3, float, SceneObject>? OnPreTakenDamage;

    /// <summary>The layers of objects that can cause damage by an impact.</summary>
    public int m_LayerCollider { get; set; }

    /// <summary>Whether contacts with triggers count instead of collisions.</summary>
    public bool ApplyOnTrigger { get; set; }

    /// <summary>Other parts of the same unit, which can't be hit for a while after an impact on this part.</summary>
    public ImpactDamage[] m_DelayImpactObjects { get; set; } = [];

    /// <summary>Seconds for which the other parts can't be hit.</summary>
    public float M_DalayImpact { get; set; }

    /// <summary>Ignores impacts for a number of seconds.</summary>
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

    [HandlesMessage(KVOMsgType.MsgImpactDamage, NetSender.Owner, 18, OwnedId = 1)]
    private static void HandleRemote(NetMessage message)
    {
        var reader = message.Reader;
        var damaged = NetServer.Find(reader.ReadPacked());
        var enemy = NetServer.Find(reader.ReadPacked());
        var momentum = new Vector3(ReadHalf(reader), ReadHalf(reader), ReadHalf(reader));
        var damage = ReadHalf(reader);
        if (damaged is null || enemy is null || !float.IsFinite(momentum.X + momentum.Y + momentum.Z + damage))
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

    /// <summary>
    /// Whether the vehicle can have touched the unit again. An impact counts when the contact begins, not while it lasts.
    /// </summary>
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

    /// <summary>Returns the momentum of the impact in kg·m/s.</summary>
    private Vector3 CalcImpactDamage(Body? pBody)
    {
        if (pBody is null)
            return Vector3.Zero;
        var velocity = pBody.Object.Get<ISpeed>()?.currentSpeed ?? pBody.Velocity;
        var momentum = MathF.Min(pBody.Mass, k_MaxMass) * velocity;
        return Object.Get<Soldier>() is { } soldier ? momentum - soldier.currentSpeed * k_SoldierMass : momentum;
    }

    /// <summary>Applies an impact. Only a server deals damage; a client that controls the unit just raises the event.</summary>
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
