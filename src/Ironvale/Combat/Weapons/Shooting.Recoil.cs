namespace Ironvale.Combat.Weapons;

/// <summary>Shows the recoil of the gun.</summary>
public sealed partial class Shooting
{
    private readonly Action<Vector3> CallRpcFireRecoil;
    private SceneObject? m_RecoilItem;
    private Vector3 m_DefaultTurretPos;
    private Vector3 m_RecoilDirection;
    private float m_RecoilTime;

    /// <summary>The distance of the recoil in metres.</summary>
    public float fireRecoilMagnitude { get; set; }

    /// <summary>The speed of the recoil: how many would fit into a second.</summary>
    public float fireRecoilSpeed { get; set; }

    /// <summary>The gun's position over the time of a recoil: 0 at rest, 1 at the full distance.</summary>
    public Curve? fireRecoilCurve { get; set; }

    /// <summary>The part that moves back with a shot. Its position when it is set is the one to which it returns.</summary>
    public SceneObject? recoilItem
    {
        get => m_RecoilItem;
        set
        {
            m_RecoilItem = value;
            m_DefaultTurretPos = value?.LocalPosition ?? Vector3.Zero;
        }
    }

    protected override void OnPhysicsStep()
    {
        laying.RaiseBarrel();
        if (m_RecoilTime <= 0 || !m_RecoilItem.IsAlive())
            return;
        m_RecoilTime = Math.Clamp(m_RecoilTime - Clock.PhysicsStep * fireRecoilSpeed, 0, 1);
        var way = (fireRecoilCurve?.At(1 - m_RecoilTime) ?? 0) * fireRecoilMagnitude;
        m_RecoilItem.LocalPosition = m_DefaultTurretPos + m_RecoilDirection * way;
    }

    private void RpcFireRecoil(Vector3 pForward)
    {
        if (!AnswersTrigger)
            ThrowBack(pForward);
    }

    private void ThrowBack(Vector3 pForward)
    {
        m_RecoilTime = 1;
        var turn = m_RecoilItem?.Parent?.Rotation ?? Rotation;
        m_RecoilDirection = -Vector3.Transform(pForward, Quaternion.Conjugate(turn)) with { Y = 0 };
    }
}
