namespace Ironvale.Engine.Multiplayer;

public sealed partial class NetConnection
{
    private const int LargestFleetingPacket = 1000;
    private static readonly NetWriter Scratch = new();

    private readonly NetWriter outgoing = new();
    private readonly NetWriter fleeting = new();
    private readonly Queue<byte[]> inbox = [];
    private readonly NetReader packetReader = new([]);
    private readonly NetReader bodyReader = new([]);

    /// <summary>The other end of this connection, if server and client run in the same process; otherwise null.</summary>
    internal NetConnection? Twin { get; set; }

    /// <summary>Sends a message without a body.</summary>
    public void Send(short id, int channel = 0)
    {
        Scratch.Rewind();
        Scratch.BeginMessage(id);
        Send(Scratch, channel);
    }

    public void Send(short id, INetBody body, int channel = 0)
    {
        Scratch.Rewind();
        Scratch.BeginMessage(id);
        body.Write(Scratch);
        Send(Scratch, channel);
    }

    /// <summary>Sends the message that the writer contains.</summary>
    /// <param name="message">The message.</param>
    /// <param name="channel">The channel's number, which the receiver gets with the message.</param>
    /// <param name="mayGetLost">
    /// Whether the message may be lost, because the next one of its kind replaces it. Such a message doesn't wait for
    /// earlier ones to be repeated, and others don't wait for it.
    /// </param>
    public void Send(NetWriter message, int channel = 0, bool mayGetLost = false)
    {
        message.EndMessage();
        if (!IsConnected)
            return;
        if (mayGetLost && transport is not null)
        {
            if (fleeting.Position + message.Position >= LargestFleetingPacket)
                FlushFleeting();
            Add(fleeting, message, channel);
        }
        else
            Add(outgoing, message, channel);
    }

    /// <summary>Sends all messages of this frame.</summary>
    internal void Flush()
    {
        FlushFleeting();
        if (outgoing.Position == 0)
            return;
        if (transport is null)
            Twin!.inbox.Enqueue(outgoing.ToArray());
        else
            transport.Send(Link, outgoing.Written);
        outgoing.Rewind();
    }

    /// <summary>Handles the packets that <see cref="Twin"/> has sent.</summary>
    internal void ReceiveLocal()
    {
        for (var left = inbox.Count; left > 0 && inbox.TryDequeue(out var packet); left--)
            Receive(packet);
    }

    /// <summary>
    /// Handles the messages of a packet. If the handler of one fails, the next one is still handled. On a client, those for which
    /// this frame has no time wait for <see cref="GoOn"/>.
    /// </summary>
    internal void Receive(ArraySegment<byte> packet)
    {
        if (!MaySend(packet.Count))
            return;
        packetReader.Open(packet);
        GoOn();
        // The packet's bytes are valid only now.
        if (IsToServer && packetReader.BytesLeft > 0)
            packetReader.Open(packetReader.ReadSegment(packetReader.BytesLeft).ToArray());
    }

    /// <summary>Handles the messages of the last packet that haven't been handled yet.</summary>
    internal void GoOn()
    {
        while (IsConnected && packetReader.BytesLeft > 0 && MaySendMessage() && (!IsToServer || IsLocal || NetClient.HasTime))
        {
            int channel;
            short id;
            try
            {
                channel = packetReader.ReadByte();
                bodyReader.Open(packetReader.ReadMessage(out id));
            }
            catch (MalformedMessageException e)
            {
                // If the length is wrong, the start of the next message is unknown.
                Blame($"Dropped the rest of a packet from {this}: {e.Message}.");
                packetReader.Open([]);
                return;
            }
            try
            {
                Handle(new NetMessage(id, bodyReader, this, channel));
            }
            catch (MalformedMessageException e)
            {
                Blame($"Dropped message {id} from {this}: {e.Message}.");
            }
            catch (Exception e)
            {
                if (MayLog())
                    Log.Exception(e, $"message {id} from {this}");
                Blame($"Message {id} from {this} failed.");
            }
        }
    }

    private static void Add(NetWriter packet, NetWriter message, int channel)
    {
        packet.Write((byte)channel);
        packet.WriteRaw(message.Written);
    }

    private void FlushFleeting()
    {
        if (fleeting.Position > 0)
            transport!.SendOnce(Link, fleeting.Written);
        fleeting.Rewind();
    }

    private void Handle(NetMessage message)
    {
        message.Reader.LongestText = SystemMessage.LongestText;
        if (message.Id >= SystemMessage.FirstFree)
            handlers.Handle(message);
        else if (IsToServer)
            NetClient.HandleSystem(message);
        else
            NetServer.HandleSystem(message);
    }
}
