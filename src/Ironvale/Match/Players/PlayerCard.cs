using System.Globalization;
using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>
/// Describes a player and the player's vehicle. Lobbies, the master server and game servers pass it on as a table of texts.
/// </summary>
/// <param name="Vehicle">The vehicle that the player drives.</param>
/// <param name="Name">The player's name. A game server may change it.</param>
/// <param name="Colour">The player's colour. The mode may choose another one than the player wants.</param>
/// <param name="Rank">The player's rank, from 1 on.</param>
/// <param name="UserId">The id of the player's profile; empty for a bot, and for a player who has never signed in.</param>
/// <param name="Controller">The player's number on the device, from 0; negative for a bot.</param>
public sealed record PlayerCard(
    VehicleData Vehicle, string Name, Color Colour, int Rank = 1, string UserId = "", short Controller = 0)
{
    private const int k_LongestName = 32;

    // The server may add a number to a player's own name, so that no two players have the same one.
    private const int k_LongestNumber = 8;

    /// <summary>The most bytes of a name in a match, in the alphabet that needs the most.</summary>
    internal const int k_MostBytesOfName = 4 * (k_LongestName + k_LongestNumber);

    /// <summary>The name of a player in a match, as the server sends it.</summary>
    internal static WireFormat<string> NameFormat { get; } = new(
        static (writer, name) => writer.Write(name), static reader => CleanGivenName(reader.ReadText(k_MostBytesOfName)));

    /// <summary>The keys that a table must have to describe a player.</summary>
    public static IReadOnlyList<string> Needed { get; } =
    [
        GameConsts.k_VehicleData_vehicleID, GameConsts.k_VehicleData_skin, GameConsts.k_VehicleData_decal,
        GameConsts.k_VehicleData_durability, GameConsts.k_playerName, GameConsts.k_userID, GameConsts.k_patent,
        GameConsts.k_playerColor,
    ];

    /// <summary>Returns the player of this device, with the selected vehicle.</summary>
    public static PlayerCard OfThisDevice()
    {
        var player = PlayerDataManager.Instance ?? throw new InvalidOperationException("No player's data is loaded.");
        var owned = player.GetUnlockedTank(player.SelectedTank);
        // A player without a vehicle gets the one of the tutorial, because a match can't start without the player's tank.
        if (owned.tankID.Length == 0)
            owned = owned with { tankID = GameConsts.k_DefaultVehicleTutorial, durability = GameConsts.k_maxDurability };
        var vehicle = new VehicleData(owned.tankID, isLock: false, owned.selectedDecal, owned.selectedSkin, owned.durability);
        // Servers refuse a long name, and older versions of the game let a host give his guests one for good.
        var name = CleanName(player.PlayerName);
        return new PlayerCard(vehicle, name, PlayerPalette.Blue, player.Level, player.CurrentUserID);
    }

    /// <summary>
    /// Reads a table, which may come from another machine. Returns null and a description of the fault if it is invalid.
    /// </summary>
    public static PlayerCard? Read(Dictionary<string, string> table, out string fault)
    {
        fault = "";
        if (Needed.FirstOrDefault(key => !table.ContainsKey(key)) is { } missing)
        {
            fault = $"the player's table lacks \"{missing}\".";
            return null;
        }
        if (!float.TryParse(table[GameConsts.k_VehicleData_durability], CultureInfo.InvariantCulture, out var durability)
            || !byte.TryParse(table[GameConsts.k_patent], CultureInfo.InvariantCulture, out var rank))
        {
            fault = "durability or rank in the player's table is no number.";
            return null;
        }
        Color.TryParse(table[GameConsts.k_playerColor], out var colour);
        var vehicle = new VehicleData(
            table[GameConsts.k_VehicleData_vehicleID], isLock: false, table[GameConsts.k_VehicleData_decal],
            table[GameConsts.k_VehicleData_skin], durability);
        return new PlayerCard(vehicle, table[GameConsts.k_playerName], colour, rank, table[GameConsts.k_userID]);
    }

    /// <summary>
    /// Removes markup and control characters from a player's name and shortens it, so that it can't change other players'
    /// screens.
    /// </summary>
    public static string CleanName(string name) => Clean(name, k_LongestName);

    /// <summary>Cleans a name that the match's server has sent.</summary>
    internal static string CleanGivenName(string name) => Clean(name, k_LongestName + k_LongestNumber);

    private static string Clean(string name, int longest) =>
        string.Concat(Strings.WithoutMarkup(Strings.ToArgument(name)).Take(longest));

    public static PlayerCard OfBot(string name, Color colour) => new(new VehicleData(""), name, colour, Controller: -1);

    public Dictionary<string, string> ToTable() => new()
    {
        [GameConsts.k_VehicleData_skin] = Vehicle.skin ?? "",
        [GameConsts.k_VehicleData_vehicleID] = Vehicle.vehicleID ?? "",
        [GameConsts.k_VehicleData_durability] = Vehicle.durability.ToString(CultureInfo.InvariantCulture),
        [GameConsts.k_VehicleData_decal] = Vehicle.decal ?? "",
        [GameConsts.k_playerName] = Name,
        [GameConsts.k_playerColor] = "#" + Colour.ToHex(),
        [GameConsts.k_patent] = Rank.ToString(CultureInfo.InvariantCulture),
        [GameConsts.k_userID] = UserId,
        [GameConsts.k_PlayerControllerId] = Controller.ToString(CultureInfo.InvariantCulture),
    };
}
