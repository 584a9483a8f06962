namespace Ironvale.MasterServer.Modules.Chat;

public class ChatMessagePacket : SerializablePacket
{
    public ChatMessageType Type { get; set; }

    /// <summary>A username or the name of a channel; empty for the sender's default channel.</summary>
    public string Receiver { get; set; } = "";

    /// <summary>The sender's username. The master server sets it.</summary>
    public string Sender { get; set; } = "";

    public string Message { get; set; } = "";

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write((byte)Type);
        writer.Write(Receiver);
        writer.Write(Sender);
        writer.Write(Message);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Type = (ChatMessageType)reader.ReadByte();
        Receiver = reader.ReadString();
        Sender = reader.ReadString();
        Message = reader.ReadString();
    }
}
