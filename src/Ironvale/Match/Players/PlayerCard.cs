using System.Globalization;
using Ironvale.Combat.Items;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Match;

/// <summary>
/// Who drives a tank, and with what he comes. Lobbies, the master and game servers hand players on as tables of texts.
/// </summary>
/// <param name="Vehicle">What he drives.</param>
/// <param name="Name">Until a game server has read it, as he has written it.</param>
/// <param name="Colour">Until then the one that he would like; some modes decide otherwise.</param>
/// <param name="Rank">From 1 on.</param>
/// <param name="UserId">His profile's; empty for a bot.</param>
/// <param name="Controller">His number on the device; negative for a bot.</param>
public sealed record PlayerCard(
    VehicleData Vehicle, string Name, Color Colour, int Rank = 1, string UserId = "", short Controller = 0)
{
    private const int k_LongestName = 32;

    /// <summary>
    /// The kinds of equipment that the player's account has told the master of; null where no master knows the accounts.
    /// </summary>
    public IReadOnlyList<ArtefactType>? Equipment { get; init; }

    /// <summary>The texts without which nobody gets a tank.</summary>
    public static IReadOnlyList<string> Needed { get; } =
    [
        GameConsts.k_VehicleData_vehicleID, GameConsts.k_VehicleData_skin, GameConsts.k_VehicleData_decal,
        GameConsts.k_VehicleData_durability, GameConsts.k_playerName, GameConsts.k_userID, GameConsts.k_patent,
        GameConsts.k_playerColor,
    ];

    /// <summary>This device's player, with the vehicle that he has chosen.</summary>
    public static PlayerCard OfThisDevice()
    {
        var player = PlayerDataManager.Instance ?? throw new InvalidOperationException("No player's data is loaded.");
        var owned = player.GetUnlockedTank(player.SelectedTank);
        // Whoever owns none yet is lent that of the training: a match without its player's tank would never start.
        if (owned.tankID.Length == 0)
            owned = owned with { tankID = GameConsts.k_DefaultVehicleTutorial, durability = 100 };
        var vehicle = new VehicleData(owned.tankID, isLock: false, owned.selectedDecal, owned.selectedSkin, owned.durability);
        var colour = GameSettings.Instance?.map?.playerColour ?? PlayerPalette.Blue;
        return new PlayerCard(vehicle, player.PlayerName, colour, player.Level, player.CurrentUserID);
    }

    /// <summary>Reads what may come from another machine. Null, with what is wrong, when it can't be a player.</summary>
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
        return new PlayerCard(vehicle, table[GameConsts.k_playerName], colour, rank, table[GameConsts.k_userID])
        {
            Equipment = table.TryGetValue(GameConsts.k_equipment, out var equipment) ? ReadEquipment(equipment) : null,
        };
    }

    /// <summary>What this device's player has equipped, boosters included: the numbers of its kinds.</summary>
    public static string EquipmentOfThisDevice() => PlayerDataManager.Instance is not { } player ? "" : string.Join(
        ';', player.GetSlotsInUse().Concat(player.GetItensInBuffers()).OfType<ItemUpgradeArtefact>()
            .Select(static item => (ushort)item.artefactType));

    public static IReadOnlyList<ArtefactType> ReadEquipment(string text) =>
        [.. text.Split(';').Select(static kind => ushort.TryParse(kind, out var number) ? (ArtefactType)number : default)];

    /// <summary>
    /// Other players read the name amid markup and in lists, where it must be a name and nothing more.
    /// </summary>
    public static string CleanName(string name)
    {
        name = Strings.ToArgument(name).Replace('<', '‹').Replace('>', '›');
        return string.Concat(name.Take(k_LongestName).Select(static letter => char.IsControl(letter) ? ' ' : letter));
    }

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
