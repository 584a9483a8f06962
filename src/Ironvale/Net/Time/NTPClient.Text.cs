/*
 * Describes the current content of NTPData as text, which Receive logs when no usable answer came.
 * The buffer still holds the request after a timeout, so the text then shows version 3 and mode
 * Client.
 */
using System.Globalization;

namespace Ironvale.Net;

public sealed partial class NTPClient
{
    /// <summary>Lists all fields of the answer, for the log.</summary>
    public override string ToString()
    {
        // A datagram of any length replaces NTPData, and the properties below read at fixed
        // offsets up to byte 47, so a shorter one would make them throw.
        if (NTPData.Length < NTPDataLength)
            return $"{NTPData.Length} bytes from {TimeServer}";
        var leap = LeapIndicator switch
        {
            _LeapIndicator.NoWarning => "No warning",
            _LeapIndicator.LastMinute61 => "Last minute has 61 seconds",
            _LeapIndicator.LastMinute59 => "Last minute has 59 seconds",
            _ => "Alarm Condition (clock not synchronized)",
        };
        var mode = Mode switch
        {
            _Mode.SymmetricActive => "Symmetric Active",
            _Mode.SymmetricPassive => "Symmetric Pasive",
            _ => Mode.ToString(),
        };
        var stratum = Stratum switch
        {
            _Stratum.PrimaryReference => "Primary Reference",
            _Stratum.SecondaryReference => "Secondary Reference",
            _ => "Unspecified",
        };
        // ReferenceID may look up a host name and block. Trim removes the zero bytes that fill up
        // a code of fewer than four letters. The delay and offset need ReceptionTimestamp, which
        // is set only after a valid answer.
        return string.Create(CultureInfo.InvariantCulture,
            $"Leap Indicator: {leap}\r\nVersion number: {VersionNumber}\r\nMode: {mode}\r\nStratum: {stratum}\r\n"
            + $"Local time: {TransmitTimestamp}\r\nPrecision: {Precision} ms\r\nPoll Interval: {PollInterval} s\r\n"
            + $"Reference ID: {ReferenceID.Trim('\0')}\r\nRoot Dispersion: {RootDispersion} ms\r\n"
            + $"Round Trip Delay: {RoundTripDelay} ms\r\nLocal Clock Offset: {LocalClockOffset} ms\r\n");
    }
}
