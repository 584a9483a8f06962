namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>A player, as master and game server speak of him.</summary>
public class UsernameAndPeerIdPacket : SerializablePacket
{
    /// <summary>Empty for a player who has not logged in.</summary>
    public string Username { get; set; } = "";

    public int PeerId { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Username);
        writer.Write(PeerId);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Username = reader.ReadString();
        PeerId = reader.ReadInt32();
    }

    public override string ToString() => $"[Username: {Username}, Peer ID: {PeerId}]";
}
