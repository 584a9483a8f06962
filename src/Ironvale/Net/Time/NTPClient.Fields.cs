using System.Buffers.Binary;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Ironvale.Net;

public sealed partial class NTPClient
{
    private const int NTPDataLength = 48;
    private const byte offReferenceID = 12;
    private const byte offReferenceTimestamp = 16;
    private const byte offOriginateTimestamp = 24;
    private const byte offReceiveTimestamp = 32;
    private const byte offTransmitTimestamp = 40;
    private static readonly DateTime s_epoch = new(1900, 1, 1);

    public enum _LeapIndicator { NoWarning, LastMinute61, LastMinute59, Alarm }

    public enum _Mode { SymmetricActive, SymmetricPassive, Client, Server, Broadcast, Unknown }

    public enum _Stratum { Unspecified, PrimaryReference, SecondaryReference, Reserved }

    public _LeapIndicator LeapIndicator => (_LeapIndicator)(NTPData[0] >> 6);

    public byte VersionNumber => (byte)(NTPData[0] >> 3 & 7);

    public _Mode Mode => (NTPData[0] & 7) switch
    {
        1 => _Mode.SymmetricActive,
        2 => _Mode.SymmetricPassive,
        3 => _Mode.Client,
        4 => _Mode.Server,
        5 => _Mode.Broadcast,
        _ => _Mode.Unknown,
    };

    public _Stratum Stratum => NTPData[1] switch
    {
        0 => _Stratum.Unspecified,
        1 => _Stratum.PrimaryReference,
        < 16 => _Stratum.SecondaryReference,
        _ => _Stratum.Reserved,
    };

    /// <summary>The server's poll interval in seconds.</summary>
    public uint PollInterval => (uint)Math.Round(Math.Pow(2, (sbyte)NTPData[2]));

    /// <summary>
    /// The precision of the server's clock in milliseconds. The delays, dispersions and offsets below are in milliseconds too.
    /// </summary>
    public double Precision => 1000 * Math.Pow(2, (sbyte)NTPData[3]);

    public double RootDelay => 1000 * (BinaryPrimitives.ReadInt32BigEndian(NTPData.AsSpan(4)) / 65536.0);

    public double RootDispersion => 1000 * (BinaryPrimitives.ReadInt32BigEndian(NTPData.AsSpan(8)) / 65536.0);

    /// <summary>
    /// The source that the server itself follows: a code, a time, or a host's name, whose look-up may take a while.
    /// </summary>
    public string ReferenceID => (Stratum, VersionNumber) switch
    {
        (_Stratum.Unspecified or _Stratum.PrimaryReference, _) => Encoding.ASCII.GetString(NTPData, offReferenceID, 4),
        (_Stratum.SecondaryReference, 3) => HostName(new IPAddress(NTPData.AsSpan(offReferenceID, 4))),
        (_Stratum.SecondaryReference, 4) => ToLocal(ReadDate(offReferenceID)).ToString(CultureInfo.InvariantCulture),
        (_Stratum.SecondaryReference, _) => "N/A",
        _ => "",
    };

    /// <summary>
    /// When the server last corrected its clock. All times in this class are local, except <see cref="RemoteTimeStamp"/>.
    /// </summary>
    public DateTime ReferenceTimestamp => ToLocal(ReadDate(offReferenceTimestamp));

    public DateTime ReceiveTimestamp => ToLocal(ReadDate(offReceiveTimestamp));

    public DateTime TransmitTimestamp
    {
        get => ToLocal(ReadDate(offTransmitTimestamp));
        private set => WriteDate(offTransmitTimestamp, value);
    }

    /// <summary>When the request was sent, in local time, by the device's own clock.</summary>
    public DateTime OriginateTimestamp => ReadDate(offOriginateTimestamp);

    /// <summary>The server's time, in UTC.</summary>
    public DateTime RemoteTimeStamp => ReadDate(offTransmitTimestamp);

    public long RoundTripDelay => (long)(ThereWay + BackWay).TotalMilliseconds;

    /// <summary>Milliseconds by which the device's clock is behind the server's.</summary>
    public long LocalClockOffset => (long)((ThereWay - BackWay).TotalMilliseconds / 2);

    private TimeSpan ThereWay => ReceiveTimestamp - OriginateTimestamp;
    private TimeSpan BackWay => ReceptionTimestamp - TransmitTimestamp;

    /// <summary>
    /// Whether this is an answer of a server that knows the time. A server that refuses, or whose clock is not synchronised,
    /// answers too.
    /// </summary>
    public bool IsResponseValid() => NTPData.Length >= NTPDataLength
        && Mode == _Mode.Server
        && Stratum is _Stratum.PrimaryReference or _Stratum.SecondaryReference
        && LeapIndicator != _LeapIndicator.Alarm
        && BinaryPrimitives.ReadUInt64BigEndian(NTPData.AsSpan(offTransmitTimestamp)) != 0;

    private static DateTime ToLocal(DateTime date) => date + TimeZoneInfo.Local.GetUtcOffset(Clock.UtcNow);

    private static string HostName(IPAddress address)
    {
        try
        {
            return $"{Dns.GetHostEntry(address).HostName} ({address})";
        }
        catch (SocketException)
        {
            return "N/A";
        }
    }

    private DateTime ReadDate(int offset)
    {
        ulong seconds = BinaryPrimitives.ReadUInt32BigEndian(NTPData.AsSpan(offset));
        ulong fraction = BinaryPrimitives.ReadUInt32BigEndian(NTPData.AsSpan(offset + 4));
        // The seconds start again from 0 in February 2036, so numbers in the lower half of the range mean dates after that. The
        // upper half means dates from 1968 on.
        if (seconds < 1UL << 31 && (seconds | fraction) != 0)
            seconds += 1UL << 32;
        return s_epoch.AddMilliseconds(seconds * 1000 + (fraction * 1000 >> 32));
    }

    private void WriteDate(int offset, DateTime date)
    {
        var milliseconds = (ulong)(date - s_epoch).TotalMilliseconds;
        BinaryPrimitives.WriteUInt32BigEndian(NTPData.AsSpan(offset), (uint)(milliseconds / 1000));
        BinaryPrimitives.WriteUInt32BigEndian(NTPData.AsSpan(offset + 4), (uint)((milliseconds % 1000 << 32) / 1000));
    }
}
