using System.Globalization;
using System.Text.Json.Serialization;
using RemoteTime = Ironvale.Net.NetworkUtil.RemoteTime;

namespace Ironvale.Profile;

/// <summary>
/// One entry of a player's ledger, the list of all changes of coins, score, boxes and boosters. The ledgers of several devices
/// are joined by the entries' ids, and the player's balances are then computed from all entries.
/// </summary>
public sealed record Transactions
{
    public string transactionID { get; init; } = "";

    /// <summary>The change of coins; negative if they were spent.</summary>
    public int coins { get; init; }

    public uint score { get; init; }
    public int woodBox { get; init; }
    public int steelBox { get; init; }
    public int ironBox { get; init; }

    /// <summary>The kind of booster whose number has changed, if any.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] public string? booster { get; init; }

    /// <summary>The change in the number of these boosters; negative if they were used.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public int boosterCount { get; init; }

    /// <summary>The time of the entry, in the format of <see cref="GenerateDateTime"/>.</summary>
    public string dateTime { get; init; } = "";

    /// <summary>What caused the change, for instance the end of a match.</summary>
    public string source { get; init; } = "";

    /// <summary>Whether the entry must still be sent to the cloud. The saving threads change it too.</summary>
    [JsonIgnore] public bool isNew { get; set; }

    /// <summary>
    /// The present time in UTC. It comes from the time server if possible, because players can change the device's clock.
    /// </summary>
    internal static DateTime Now => RemoteTime.init ? RemoteTime.GetRemoteTime() : Clock.UtcNow;

    /// <summary>Whether a booster was started.</summary>
    internal bool IsStart => booster is not null && boosterCount < 0;

    /// <summary>The time of the entry in UTC; an early one if the text isn't a time.</summary>
    internal DateTime Time =>
        DateTime.TryParseExact(dateTime, Strings.DateFormatXML, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time)
            ? time
            : default;

    /// <summary>The present time, such as "2020-01-31 23:59:07Z".</summary>
    public static string GenerateDateTime() => Now.ToString(Strings.DateFormatXML, CultureInfo.InvariantCulture);

    internal static Transactions OfBoxes(MaterialEnum material, int count) => new()
    {
        woodBox = material == MaterialEnum.wood ? count : 0,
        ironBox = material == MaterialEnum.iron ? count : 0,
        steelBox = material == MaterialEnum.steel ? count : 0,
    };
}
