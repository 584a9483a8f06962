using System.Globalization;
using Ironvale.Engine.Services;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// The coins that a player gets for a new rank, and the wear and the repair of vehicles, from "Content/Catalogue/economy.json".
/// Settings that the game downloads have precedence.
/// </summary>
public static class Economy
{
    public static void Read() => RemoteSettings.Own = ContentFile.Read<Dictionary<string, double>>("Catalogue/economy.json")
        .ToDictionary(static value => value.Key, static value => value.Value.ToString(CultureInfo.InvariantCulture));
}
