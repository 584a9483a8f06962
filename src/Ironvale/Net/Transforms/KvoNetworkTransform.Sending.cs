using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

public sealed partial class KvoNetworkTransform
{
    // Smaller changes than these don't count as movement of an owner's object: square metres, degrees, and the squared speed.
    private const float k_LocalMovementThreshold = 1e-10f;
    private const float k_LocalRotationThreshold = 1e-5f;
    private const float k_LocalVelocityThreshold = 1e-5f;

    private static readonly NetWriter Writer = new();

    /// <summary>The pose and motion in the last block that was sent. A block is one message about the object's pose.</summary>
    private Motion m_written;

    private double m_lastSendTime;
    private bool m_mustTell;

    // The object's owner when the server last sent a block. When the owner changes, the server sends a new block, because the
    // former owner ignored all blocks while it had authority.
    private NetConnection? m_toldOwner;

    /// <summary>
    /// Whether the pose of the resting object was sent twice. Its copies on other devices continue the movement between the last
    /// two blocks, so after only one block of the resting object they would drive on.
    /// </summary>
    private bool m_isKnownToRest = true;

    private LastWord m_lastWord;

    /// <summary>The object's pose and motion on this device.</summary>
    private Motion Own => m_body.IsAlive()
        ? new Motion(Position, Rotation, m_body.TotalVelocity, m_body.Spin)
        : new Motion(Position, Rotation, Vector3.Zero, Vector3.Zero);

    /// <summary>
    /// The pose and motion that are sent. On a server this can be the owner's last pose, which the server's own copy may not have
    /// reached yet.
    /// </summary>
    private Motion Told => IsServer && lastSyncTime != 0 && transformSyncMode != TransformSyncMode.SyncTransform
        ? m_target with { Spin = Own.Spin }
        : Own;

    /// <summary>On the owner's client: sends the object's pose to the server, unless the server already has it.</summary>
    public void SendTransform()
    {
        if (!Only.OnClient() || transformSyncMode == TransformSyncMode.SyncNone || NetClient.ReadyConnection is not { } connection
            || !IsWorthTelling(
                m_mustTell || HasMoved(Own, k_LocalMovementThreshold, k_LocalRotationThreshold, k_LocalVelocityThreshold)))
            return;
        m_mustTell = false;
        Writer.Rewind();
        Writer.BeginMessage(KVOMsgType.MsgLocalPlayerTransform);
        Writer.WritePacked(NetId);
        m_written = WriteBlock(Writer);
        connection.Send(Writer, channel, mayGetLost: m_lastWord.IsOwed);
    }

    protected override void WriteState(NetWriter writer, bool initial)
    {
        if (initial)
        {
            // The initial state goes to one client only, so m_written, which tells what all clients know, stays as it is.
            WriteBlock(writer);
            return;
        }
        writer.WritePacked(DirtyBits != 0 ? 1 : 0);
        if (DirtyBits == 0)
            return;
        m_written = WriteBlock(writer);
        m_toldOwner = Net.Owner;
    }

    private Motion WriteBlock(NetWriter writer)
    {
        if (transformSyncMode == TransformSyncMode.SyncNone)
            return m_written;
        CheckBody();
        var motion = Told;
        WriteCounters(writer);
        if (IsInPlane)
            writer.Write(motion.Position.AsVector2());
        else
            NetworkUtil.WriteCompressVector3(writer, motion.Position);
        if (IsBody && syncVelocity)
            WriteVelocity(writer, motion.Velocity);
        if (IsInPlane && SyncsRotation)
            SyncedAngles.Write(writer, Rotations.ToEuler(motion.Rotation).Z, rotationSyncCompression);
        else
            SyncedAngles.WriteRotation(writer, motion.Rotation, syncRotationAxis, rotationSyncCompression);
        if (IsBody && syncSpin)
            WriteSpin(writer, motion.Spin);
        return motion;
    }

    private void WriteVelocity(NetWriter writer, Vector3 velocity)
    {
        if (IsInPlane)
            writer.Write(velocity.AsVector2());
        else
            NetworkUtil.WriteCompressVector3(writer, velocity);
    }

    private void WriteSpin(NetWriter writer, Vector3 spin)
    {
        if (IsInPlane)
            SyncedAngles.Write(writer, spin.Z, rotationSyncCompression);
        else
            SyncedAngles.Write(writer, spin, syncRotationAxis, rotationSyncCompression);
    }

    private void CheckBody()
    {
        if (transformSyncMode != TransformSyncMode.SyncTransform && !m_body.IsAlive())
            throw new InvalidOperationException(
                $"{this} is set to {transformSyncMode}, but its object has no body: add one to the template.");
    }

    private bool IsWorthTelling(bool hasMoved)
    {
        var seemsToMove = DrivesOn && !m_isKnownToRest;
        m_isKnownToRest = !hasMoved;
        return m_lastWord.IsDue(hasMoved) || seemsToMove;
    }

    private bool HasMoved(in Motion now, float squareMetres, float degrees, float squareSpeed) =>
        Vector3.DistanceSquared(now.Position, m_written.Position) > squareMetres
        || Rotations.Angle(now.Rotation, m_written.Rotation) > degrees
        || MathF.Abs(now.Velocity.LengthSquared() - m_written.Velocity.LengthSquared()) > squareSpeed;
}
