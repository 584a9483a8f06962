namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>A message in a lobby's chat. Messages of the lobby itself have the sender "System".</summary>
public class LobbyChatPacket : SerializablePacket
{
    public string Sender { get; set; } = "";

    public string Message { get; set; } = "";

    public bool IsError { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Sender);
        writer.Write(Message);
        writer.Write(IsError);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Sender = reader.ReadString();
        Message = reader.ReadString();
        IsError = reader.ReadBoolean();
    }
}
