using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Keeps the pose of one node within a networked object, such as a turret or a bone, the same on the server and on all clients.
/// The component belongs on the networked object itself, beside its <see cref="KvoNetworkTransform"/>. Messages name the node by
/// the component's index, so the order of these components must be the same on the server and on all clients.
/// </summary>
public sealed partial class KvoNetworkTransformChild : NetComponent
{
    /// <summary>The index of a component without a valid node.</summary>
    private const uint k_NoIndex = uint.MaxValue;

    private SceneObject? m_Target;

    /// <summary>
    /// The node, which must be a part of the networked object, but not the object itself. It can be changed at any time.
    /// </summary>
    public SceneObject? target
    {
        get => m_Target;
        set
        {
            // Other devices only know the pose of the former node, so the new one's must be sent.
            if (value != m_Target)
                m_writtenPosition = new Vector3(float.PositiveInfinity);
            m_Target = value;
            OnValidate();
        }
    }

    /// <summary>The component's index among those of its kind, which names it in messages.</summary>
    public uint childIndex { get; private set; } = k_NoIndex;

    /// <summary>
    /// Shortest time in seconds between two messages about the node. With 0 the server sends none, and the owner's client may
    /// send one in every frame.
    /// </summary>
    public float sendInterval { get; set => field = MathF.Max(value, 0); } = 0.1f;

    public int channel { get; set; } = 1;

    public AxisSyncMode syncRotationAxis { get; set; } = AxisSyncMode.AxisXYZ;

    public CompressionSyncMode rotationSyncCompression { get; set; }

    /// <summary>
    /// How far the node must have moved before the server sends its pose. The number serves twice: as a squared distance in
    /// square metres, and as an angle in degrees.
    /// </summary>
    public float movementThreshold { get; set => field = MathF.Max(value, 0); } = 0.001f;

    /// <summary>
    /// On clients that don't control the node: the share of the remaining angle that it turns in each physics step. With 0 it
    /// turns immediately.
    /// </summary>
    public float interpolateRotation { get; set => field = Share(value); } = 0.5f;

    /// <summary>
    /// On clients that don't control the node: the share of the remaining distance that it moves in each physics step. With 0 it
    /// jumps there immediately.
    /// </summary>
    public float interpolateMovement { get; set => field = Share(value); } = 0.5f;

    public ClientMoveCallback3D? clientMoveCallback3D { get; set; }

    protected override int Channel => channel;

    protected override float SendInterval => sendInterval;

    protected override bool MayGetLost => m_lastWord.IsOwed;

    protected override bool IsWantedBy(NetConnection client) => Sight.Wants(client, Object.Position, m_blocks);

    /// <summary>
    /// Finds the component's index. If the node's pose can't be sent, sets <see cref="target"/> to null and logs the reason.
    /// </summary>
    public void OnValidate()
    {
        childIndex = k_NoIndex;
        if (!m_Target.IsAlive())
            return;
        var index = m_Target.Root.GetAll<KvoNetworkTransformChild>().IndexOf(this);
        var mistake = m_Target.Parent is null ? "target cannot be the root transform."
            : m_Target.Root.Get<KvoNetworkTransform>() is null ? "root must have KvoNetworkTransform"
            : index < 0 ? "component must be a child in the same hierarchy"
            : null;
        if (mistake is null)
        {
            childIndex = (uint)index;
            return;
        }
        NetLog.Error($"{Name}: KvoNetworkTransformChild {mistake}");
        m_Target = null;
    }

    protected override void OnCreated()
    {
        OnValidate();
        if (m_Target.IsAlive())
        {
            m_writtenPosition = m_Target.LocalPosition;
            m_writtenRotation = m_Target.LocalRotation;
        }
    }

    protected override void OnServerStart() => lastSyncTime = 0;

    protected override void OnAuthorityGained()
    {
        lastSyncTime = 0;
        // Other devices may have another pose of the node, so this device's must be sent.
        m_mustTell = true;
    }

    protected override void OnAuthorityLost() => lastSyncTime = 0;

    protected override void OnNetworkRemoved() => lastSyncTime = 0;

    protected override void OnFrame()
    {
        if (!HasAuthority || !Net.OwnerHasAuthority || NetServer.IsActive || !Clock.HasPassed(m_lastSendTime, sendInterval))
            return;
        m_lastSendTime = Clock.GameTime;
        SendTransform();
    }

    protected override void OnPhysicsStep()
    {
        if (sendInterval == 0 || !m_Target.IsAlive())
            return;
        if (IsServer && DirtyBits == 0
            && m_lastWord.IsDue(Net.Owner != m_toldOwner || HasMoved(m_Target, movementThreshold, movementThreshold)))
            MarkDirty(1);
        if (lastSyncTime != 0 && !HasAuthority && IsClient)
            Glide(m_Target);
    }

    private static float Share(float value) => value < 0 ? 0.01f : MathF.Min(value, 1);
}
