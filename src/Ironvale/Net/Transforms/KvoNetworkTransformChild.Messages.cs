using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

public sealed partial class KvoNetworkTransformChild
{
    // The node is the part of an object, such as a turret, whose pose is sent. While its owner moves it, smaller changes than
    // these aren't sent: square metres and degrees.
    private const float k_LocalMovementThreshold = 1e-5f;
    private const float k_LocalRotationThreshold = 1e-5f;

    // The greatest distance in metres between a node and its parent. Positions farther away are refused.
    private const float k_LargestObject = 50;

    private static readonly NetWriter Writer = new();

    private Vector3 m_writtenPosition;
    private Quaternion m_writtenRotation = Quaternion.Identity;
    private int m_blocks;
    private double m_lastSendTime;
    private LastWord m_lastWord;
    private bool m_mustTell;

    // The object's owner when the server last sent the node's pose. When the owner changes, the server sends the pose again,
    // because the former owner ignored all poses while it had authority.
    private NetConnection? m_toldOwner;

    /// <summary>
    /// Game time of the last received pose; 0 when none has come since this device last had authority over the object.
    /// </summary>
    public double lastSyncTime { get; private set; }

    /// <summary>The received position of the node, relative to its parent.</summary>
    public Vector3 targetSyncPosition { get; private set; }

    public Quaternion targetSyncRotation3D { get; private set; } = Quaternion.Identity;

    private bool SyncsRotation => syncRotationAxis != AxisSyncMode.None;

    [HandlesMessage(KVOMsgType.MsgLocalChildTransform, NetSender.Member, 60, OnClients = true)]
    public static void HandleChildTransform(NetMessage message)
    {
        var netId = message.Reader.ReadPacked();
        var index = message.Reader.ReadPacked();
        if (NetServer.Find(netId) is not { } one)
            message.Connection.Blame(
                $"HandleChildTransform got child data for object {netId}, which does not exist.", NetLogLevel.Error);
        else if (Find(one, 0) is null)
            message.Connection.Blame($"{one.Name}: HandleChildTransform no children", NetLogLevel.Error);
        else if (Find(one, index) is not { } child)
            message.Connection.Blame($"{one.Name}: HandleChildTransform childIndex invalid", NetLogLevel.Error);
        else if (!one.OwnerHasAuthority)
            message.Connection.Blame($"{one.Name}: HandleChildTransform no localPlayerAuthority", NetLogLevel.Error);
        else if (!message.Connection.Owns(netId))
            message.Connection.Blame($"HandleChildTransform netId:{netId} is not for a valid player");
        else
            child.ReadFromOwner(message.Reader);
    }

    private static KvoNetworkTransformChild? Find(NetObject one, uint index)
    {
        for (var i = 0; i < one.NetComponents.Count; i++)
        {
            if (one.NetComponents[i] is KvoNetworkTransformChild child && index-- == 0)
                return child;
        }
        return null;
    }

    protected override void WriteState(NetWriter writer, bool initial)
    {
        // The node may have been destroyed since it moved.
        var isNews = m_Target.IsAlive() && (initial || DirtyBits != 0);
        if (!initial)
            writer.WritePacked(isNews ? 1 : 0);
        if (isNews)
            WriteBlock(writer, m_Target!, isForAll: !initial);
    }

    protected override void ReadState(NetReader reader, bool initial)
    {
        if (!initial && reader.ReadPacked() == 0)
            return;
        ReadBlock(reader);
        lastSyncTime = Clock.GameTime;
    }

    private void SendTransform()
    {
        if (!m_Target.IsAlive() || NetClient.ReadyConnection is not { } connection
            || !m_lastWord.IsDue(m_mustTell || HasMoved(m_Target, k_LocalMovementThreshold, k_LocalRotationThreshold)))
            return;
        m_mustTell = false;
        Writer.Rewind();
        Writer.BeginMessage(KVOMsgType.MsgLocalChildTransform);
        Writer.WritePacked(NetId);
        Writer.WritePacked(childIndex);
        WriteBlock(Writer, m_Target, isForAll: true);
        connection.Send(Writer, channel, mayGetLost: m_lastWord.IsOwed);
    }

    private void ReadFromOwner(NetReader reader)
    {
        ReadBlock(reader);
        lastSyncTime = Clock.GameTime;
        // A server without a client of its own shows nothing, so it puts the node into the received pose in one jump.
        if (!IsClient && m_Target.IsAlive())
        {
            m_Target.LocalPosition = targetSyncPosition;
            m_Target.LocalRotation = targetSyncRotation3D;
        }
    }

    // A pose that goes to one client only doesn't count as sent: the other clients still need the change.
    private void WriteBlock(NetWriter writer, SceneObject node, bool isForAll)
    {
        NetworkUtil.WriteCompressVector3(writer, node.LocalPosition);
        SyncedAngles.WriteRotation(writer, node.LocalRotation, syncRotationAxis, rotationSyncCompression);
        if (isForAll)
        {
            m_writtenPosition = node.LocalPosition;
            m_writtenRotation = node.LocalRotation;
            m_toldOwner = Net.Owner;
            m_blocks++;
        }
    }

    /// <summary>Reads the whole message before anything changes.</summary>
    private void ReadBlock(NetReader reader)
    {
        var position = NetworkUtil.ReadCompressVector3(reader);
        var rotation = SyncsRotation
            ? SyncedAngles.ReadRotation(reader, syncRotationAxis, rotationSyncCompression)
            : m_Target.Alive()?.LocalRotation ?? Quaternion.Identity;
        var velocity = Vector3.Zero;
        if (HasAuthority || position.LengthSquared() > k_LargestObject * k_LargestObject
            || (IsServer && clientMoveCallback3D?.Invoke(ref position, ref velocity, ref rotation) == false))
            return;
        targetSyncPosition = position;
        targetSyncRotation3D = rotation;
    }

    private void Glide(SceneObject node)
    {
        node.LocalPosition = interpolateMovement > 0
            ? Vector3.Lerp(node.LocalPosition, targetSyncPosition, interpolateMovement)
            : targetSyncPosition;
        if (SyncsRotation)
        {
            node.LocalRotation = interpolateRotation > 0
                ? Quaternion.Slerp(node.LocalRotation, targetSyncRotation3D, interpolateRotation)
                : targetSyncRotation3D;
        }
    }

    private bool HasMoved(SceneObject node, float squareMetres, float degrees) =>
        Vector3.DistanceSquared(node.LocalPosition, m_writtenPosition) > squareMetres
        || Rotations.Angle(node.LocalRotation, m_writtenRotation) > degrees;
}
