using System.Globalization;
using System.Text.Json.Serialization;
using RemoteTime = Ironvale.Net.NetworkUtil.RemoteTime;

namespace Ironvale.Profile;

/// <summary>
/// One line of the ledger. Ledgers of several devices are joined by the ids, and the balances follow from the sums.
/// </summary>
public sealed record Transactions
{
    public string transactionID { get; init; } = "";

    /// <summary>Negative for what was spent.</summary>
    public int coins { get; init; }

    public uint score { get; init; }
    public int woodBox { get; init; }
    public int steelBox { get; init; }
    public int ironBox { get; init; }

    /// <summary>The kind of booster that came or went, if any.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] public string? booster { get; init; }

    /// <summary>How many of them; negative for those used up.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public int boosterCount { get; init; }

    /// <summary>See <see cref="GenerateDateTime"/>.</summary>
    public string dateTime { get; init; } = "";

    /// <summary>Where it came from or went, such as "Round_M".</summary>
    public string source { get; init; } = "";

    /// <summary>Whether the cloud is still to receive it. Savers write it on their threads.</summary>
    [JsonIgnore] public bool isNew { get; set; }

    /// <summary>
    /// Now, as in "2020-01-31 23:59:07Z": by the time server if possible, since players can change their clocks.
    /// </summary>
    public static string GenerateDateTime() =>
        (RemoteTime.init
            ? RemoteTime.GetRemoteTime()
            : Clock.UtcNow).ToString(Strings.DateFormatXML, CultureInfo.InvariantCulture);

    internal static Transactions OfBoxes(MaterialEnum material, int count) => new()
    {
        woodBox = material == MaterialEnum.wood ? count : 0,
        ironBox = material == MaterialEnum.iron ? count : 0,
        steelBox = material == MaterialEnum.steel ? count : 0,
    };
}
