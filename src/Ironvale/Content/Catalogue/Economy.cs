using System.Globalization;
using Ironvale.Engine.Services;

namespace Ironvale.Content.Catalogue;

/// <summary>What ranks take and pay, from "Content/Catalogue/economy.json". An operator's settings come before it.</summary>
public static class Economy
{
    public static void Read() => RemoteSettings.Own = ContentFile.Read<Dictionary<string, double>>("Catalogue/economy.json")
        .ToDictionary(static value => value.Key, static value => value.Value.ToString(CultureInfo.InvariantCulture));
}
