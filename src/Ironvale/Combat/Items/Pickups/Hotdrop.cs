using Ironvale.Engine.Animation;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>
/// Carries an object down from the sky on a parachute, in a straight line and at a constant speed. On the ground it releases the
/// object, and the parachute collapses.
/// </summary>
public sealed partial class Hotdrop : KvoNetworkBehaviour, ITouchBegan
{
    private const string k_Parachute = "Parachute";
    private const float k_SecondsOnGround = 6;

    private readonly Synced<uint> m_dropObjectId;
    private readonly Synced<Vector3> m_dropTargetPosition;
    private readonly Synced<Vector3> m_velocity;
    private BoxCollider m_myCollider = null!;
    private glue m_glue = null!;
    private Animator? m_Animator;
    private SceneObject? m_dropObject;
    private double m_startTime;

    public Hotdrop()
    {
        var state = NewState();
        m_dropObjectId = state.Field(1, Wire.Packed, Attach);
        m_dropTargetPosition = state.Field<Vector3>(2);
        m_velocity = state.Field<Vector3>(4);
    }

    /// <summary>The speed in metres per second.</summary>
    public float m_dropVelocity { get; set; } = 4;

    /// <summary>Metres from the start to the landing place.</summary>
    public float m_dropHeight { get; set; } = 25;

    /// <summary>The layers on which the parachute lands.</summary>
    public int m_groundLayer { get; set; }

    /// <summary>The carried object; null on a client that hasn't received it yet.</summary>
    public SceneObject? dropObject
    {
        get => m_dropObject ??= m_dropObjectId == NetObject.None ? null : NetObject.Find(m_dropObjectId)?.Object;
        set
        {
            m_dropObject = value;
            m_dropObjectId.Change(value?.Get<NetObject>()?.NetId ?? NetObject.None);
        }
    }

    public Vector3 dropStartPosition { get; private set; }

    public void OnTouchBegan(Touch touch)
    {
        if (m_startTime <= 0 || !CrateSpawner.InstanceExists || !m_groundLayer.IsInLayerMask(touch.Other.Object))
            return;
        if (dropObject is { } carried && carried.IsAlive() && touch.Other.Entity != carried)
            Land(carried);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_myCollider = Object.Require<BoxCollider>();
        m_glue = Object.Require<glue>();
        m_Animator = Object.GetInTree<Animator>(includeInactive: true);
    }

    protected override void OnEnabled()
    {
        m_startTime = Clock.GameTime;
        if (m_Animator is null)
            return;
        m_Animator.Play(k_Parachute);
        m_Animator.Speed = 0;
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        Attach(m_dropObjectId);
        dropStartPosition = Position;
    }

    protected override void OnFrame()
    {
        if (m_startTime > 0.001)
            Position = dropStartPosition + m_velocity.Value * (float)(Clock.GameTime - m_startTime);
    }

    protected override void OnDestroyed() => m_glue.Clear();

    /// <summary>
    /// Attaches the carried object. The trigger takes the object's size, so that it touches the ground when the object does.
    /// </summary>
    private void Attach(uint pDropObjectId)
    {
        m_dropObjectId.Value = pDropObjectId;
        if (pDropObjectId == NetObject.None)
            return;
        m_glue.Clear();
        m_dropObject = null;
        if (dropObject is not { } carried)
            return;
        foreach (var collider in carried.GetAllInTree<Collider>())
        {
            m_myCollider.Size = collider.Bounds.Size;
            if (collider is BoxCollider box)
                m_myCollider.Centre = box.Centre;
        }
        m_glue.Add(carried);
        Hold(carried, true);
    }

    /// <summary>Keeps the carried object from falling by itself, or lets it fall.</summary>
    private static void Hold(SceneObject carried, bool held) => carried.Get<Body>()?.IsKinematic = held;

    private void Land(SceneObject carried)
    {
        m_glue.Remove(carried);
        carried.Position = m_dropTargetPosition;
        Hold(carried, false);
        if (m_Animator is not null)
        {
            m_startTime = 0;
            m_Animator.Speed = 1;
            m_Animator.Play(k_Parachute);
        }
        if (NetServer.IsActive)
            ExecuteAfterTime(k_SecondsOnGround, () => Util.RemoveNetworkInstance(Object));
    }
}
