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

    /// <summary>Radians a second with which it begins to fall. Wide things need that much.</summary>
    private const float k_Topple = 3;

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

    /// <summary>Whether it stands as the map has placed it.</summary>
    public bool IsUntouched => !m_isTrigger;

    /// <summary>Whether it was knocked over or away, and has come to rest.</summary>
    public bool HasComeToRest => m_isTrigger && m_Rigidbody.IsKinematic;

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
        SwitchOn();
        m_regMaterialEfect.active = true;
        m_isTrigger = false;
        m_timeStart = Clock.GameTime;
    }

    /// <summary>Whether something that is turned so stands, instead of lying or leaning.</summary>
    public static bool IsUpright(Quaternion rotation) => Vector3.Transform(Vector3.UnitY, rotation).Y > 0.7f;

    /// <summary>Lets it fall that way by itself.</summary>
    public void Topple(Vector3 direction)
    {
        m_Rigidbody.IsKinematic = false;
        var height = Object.Require<BoxCollider>().Size.Y * Object.LocalScale.Y;
        // There it turns about its foot.
        m_Rigidbody.Push(direction * (m_Rigidbody.Mass * height * k_Topple / 2), Position + Vector3.UnitY * (height * 2 / 3));
    }

    /// <summary>Puts it where it has come to rest for others, without any sound.</summary>
    public void RestAt(Vector3 position, Quaternion rotation)
    {
        StandUp();
        m_isTrigger = true;
        Object.SetPose(position, rotation);
        if (!IsUpright(rotation))
            SwitchOff();
    }

    /// <summary>What it lies on gives way.</summary>
    public void LoseHold()
    {
        if (!HasComeToRest)
            return;
        SwitchOn();
        m_Rigidbody.IsKinematic = false;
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
        SwitchOff();
    }

    private void SwitchOn()
    {
        if (Enabled)
            return;
        foreach (var collider in Object.GetAllInTree<Collider>())
            collider.Enabled = true;
        Enabled = true;
    }

    /// <summary>Nothing moves it any more, so nothing may get stuck on it either.</summary>
    private void SwitchOff()
    {
        foreach (var collider in Object.GetAllInTree<Collider>())
            collider.Enabled = false;
        Enabled = false;
    }
}
