using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Scenery that falls over when it is run into, such as fences and signs. It shows what it is made of once, when it leaves its
/// place, and costs nothing any more when it lies on its side.
/// </summary>
public sealed class ImpactedEfect : Component, ITouchBegan, IAffectedExplosion
{
    /// <summary>Seconds after the start in which it still settles.</summary>
    private const float k_TimeToSettle = 1;

    /// <summary>Metres below its place at which it need fall no farther: vehicles press thin things through the ground.</summary>
    private const float k_Fallen = 30;

    private Body m_Rigidbody = null!;
    private RegMaterialEfect m_regMaterialEfect = null!;
    private Vector3 m_StartPosition;
    private Quaternion m_StartRotation;
    private int m_StartLayer;
    private double m_timeStart;
    private bool m_isTrigger;

    /// <summary>Metres from its place that count as knocked over.</summary>
    public float m_deltaMov { get; set; } = 0.1f;

    /// <summary>The share of an explosion's force that it feels.</summary>
    public float m_ImpactForeceExplosion { get; set; } = 0.005f;

    public void OnTouchBegan(Touch touch)
    {
        if (Clock.HasPassed(m_timeStart, k_TimeToSettle))
            m_Rigidbody.IsKinematic = false;
    }

    public void AddExplosionForce(float pForce, Vector3 pPosition, float pRadius)
    {
        if (!m_isTrigger)
            m_Rigidbody.Blast(pForce * m_ImpactForeceExplosion, pPosition, pRadius);
    }

    /// <summary>Puts it back in its place, ready to fall once more.</summary>
    public void StandUp()
    {
        m_Rigidbody.IsKinematic = true;
        Object.SetPose(m_StartPosition, m_StartRotation);
        Object.Layer = m_StartLayer;
        if (!Enabled)
        {
            foreach (var collider in Object.GetAllInTree<Collider>())
                collider.Enabled = true;
        }
        m_regMaterialEfect.active = true;
        m_isTrigger = false;
        m_timeStart = Clock.GameTime;
        Enabled = true;
    }

    protected override void OnCreated()
    {
        m_Rigidbody = Object.Require<Body>();
        m_regMaterialEfect = Object.Require<RegMaterialEfect>();
        m_regMaterialEfect.onPlayerEfect += () => m_regMaterialEfect.active = false;
    }

    protected override void OnFirstFrame()
    {
        m_StartPosition = Position;
        m_StartRotation = Rotation;
        m_StartLayer = Object.Layer;
        m_timeStart = Clock.GameTime;
    }

    protected override void OnFrame()
    {
        if (!m_isTrigger)
        {
            if (Vector3.DistanceSquared(m_StartPosition, Position) <= m_deltaMov * m_deltaMov)
                return;
            m_isTrigger = true;
            if (Pool.Find(DecalPool.k_Pool) is { } pool)
                m_regMaterialEfect.playEfect(pool, m_StartPosition);
        }
        if (!m_Rigidbody.IsAsleep && Position.Y > m_StartPosition.Y - k_Fallen)
            return;
        m_Rigidbody.IsKinematic = true;
        if (Rotations.Angle(Vector3.UnitY, Object.Up) is not (> 85 and < 95))
            return;
        // Nothing moves it any more, so nothing may get stuck on it either.
        foreach (var collider in Object.GetAllInTree<Collider>())
            collider.Enabled = false;
        Enabled = false;
    }
}
