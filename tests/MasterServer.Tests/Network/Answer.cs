/*
 * Holds the status and raw bytes of a response and decodes them on demand; the caller must know
 * whether text, a number or a packet was sent.
 */
using System.Text;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.MasterServer.Tests.Network;

internal sealed record Answer(ResponseStatus Status, byte[] Data)
{
    public string Text => Encoding.UTF8.GetString(Data);

    public int Number => EndianBitConverter.Big.ToInt32(Data, 0);

    public T Read<T>() where T : ISerializablePacket, new() => SerializablePacket.FromBytes(Data, new T());

    /// <summary>The answer's status and text, for comparisons in tests.</summary>
    public override string ToString() => $"{Status}: {Text}";
}
