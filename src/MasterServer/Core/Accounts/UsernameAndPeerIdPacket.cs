namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>Identifies a player in messages between the master server and game servers.</summary>
public class UsernameAndPeerIdPacket : SerializablePacket
{
    /// <summary>The username; empty if the player isn't logged in.</summary>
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
