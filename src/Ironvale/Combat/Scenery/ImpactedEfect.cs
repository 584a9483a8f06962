using Ironvale.Combat.Damage;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Scenery;

/// <summary>
/// Scenery that falls over when a vehicle runs into it, such as fences and signs. When it leaves its place, the effect and sound
/// of its material are played once. When it lies on its side, vehicles can drive through it.
/// </summary>
public sealed class ImpactedEfect : Component, ITouchBegan, IAffectedExplosion
{
    /// <summary>Seconds in which contacts are ignored after the object was placed or put back, while it settles.</summary>
    private const float k_TimeToSettle = 1;

    /// <summary>
    /// Metres below its place at which the object stops falling. Vehicles can press thin objects through the ground.
    /// </summary>
    private const float k_Fallen = 30;

    /// <summary>
    /// The speed in radians per second with which the object begins to fall. With less, wide objects wouldn't fall over.
    /// </summary>
    private const float k_Topple = 3;

    /// <summary>The radius of a crater's hole as a share of the explosion's radius.</summary>
    private const float k_Hole = 0.6f;

    /// <summary>Metres between an explosion and the object within which the projectile has hit the object itself.</summary>
    private const float k_Hit = 0.6f;

    private Body m_Rigidbody = null!;
    private RegMaterialEfect m_regMaterialEfect = null!;
    private Vector3 m_StartPosition;
    private Quaternion m_StartRotation;
    private int m_StartLayer;
    private double m_timeStart;
    private bool m_isTrigger;

    /// <summary>Metres from its place at which the object counts as knocked over.</summary>
    public float m_deltaMov { get; set; } = 0.1f;

    /// <summary>The share of an explosion's force that acts on the object.</summary>
    public float m_ImpactForeceExplosion { get; set; } = 0.005f;

    /// <summary>Whether the object stands where the map has placed it.</summary>
    public bool IsUntouched => !m_isTrigger;

    /// <summary>Whether the object was knocked over or moved, and has come to rest.</summary>
    public bool HasComeToRest => m_isTrigger && m_Rigidbody.IsKinematic;

    public void OnTouchBegan(Touch touch)
    {
        if (Clock.HasPassed(m_timeStart, k_TimeToSettle))
            m_Rigidbody.IsKinematic = false;
    }

    /// <summary>
    /// Pushes an object that an earlier contact has set free to move. An object that is hit directly falls over, and so does one
    /// that still stands fast where the explosion makes a hole in the ground. An object that was knocked over before isn't
    /// pushed.
    /// </summary>
    public void AddExplosionForce(float pForce, Vector3 pPosition, float pRadius)
    {
        if (m_isTrigger)
            return;
        // Craters are smaller the higher the explosion was.
        var hole = (pRadius - MathF.Abs(pPosition.Y - Position.Y)) * k_Hole;
        var away = (Position - pPosition) with { Y = 0 };
        var isHit = Vector3.Distance(Object.Require<BoxCollider>().NearestPoint(pPosition), pPosition) < k_Hit;
        if (isHit || (m_Rigidbody.IsKinematic && away.Length() < hole))
            Topple(away == Vector3.Zero ? Vector3.UnitX : Vector3.Normalize(away));
        else
            m_Rigidbody.Blast(pForce * m_ImpactForeceExplosion, pPosition, pRadius);
    }

    /// <summary>Puts the object back in its place, so that it can fall again.</summary>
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

    /// <summary>Whether an object with this rotation leans by less than about 45 degrees.</summary>
    public static bool IsUpright(Quaternion rotation) => Vector3.Transform(Vector3.UnitY, rotation).Y > 0.7f;

    /// <summary>Makes the object fall in a direction.</summary>
    public void Topple(Vector3 direction)
    {
        m_Rigidbody.IsKinematic = false;
        var height = Object.Require<BoxCollider>().Size.Y * Object.LocalScale.Y;
        // A push at two thirds of the height turns the object about its foot. A push beside the axis of a leaning post would make
        // it spin like a top.
        m_Rigidbody.Push(direction * (m_Rigidbody.Mass * height * k_Topple / 2), Position + Object.Up * (height * 2 / 3));
    }

    /// <summary>Puts the object where it has come to rest on the server, without an effect.</summary>
    public void RestAt(Vector3 position, Quaternion rotation)
    {
        StandUp();
        m_isTrigger = true;
        Object.SetPose(position, rotation);
        if (!IsUpright(rotation))
            SwitchOff();
    }

    /// <summary>Lets the object fall further, because what it lies on has moved.</summary>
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

    /// <summary>Disables the colliders, so that nothing gets stuck on an object that no longer moves.</summary>
    private void SwitchOff()
    {
        foreach (var collider in Object.GetAllInTree<Collider>())
            collider.Enabled = false;
        Enabled = false;
    }
}
