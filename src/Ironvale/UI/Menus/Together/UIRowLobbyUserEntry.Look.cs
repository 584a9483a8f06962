using System.Globalization;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Menus;

// The colours of the members, and the live pictures of their vehicles as they will look in the match.
public sealed partial class UIRowLobbyUserEntry
{
    private const string k_KeyPreview = "UIPlayLobby.";

    /// <summary>The colours that players can choose.</summary>
    public static Color[] Colors { get; } = [.. PlayerPalette.Choices.Select(static colour => colour.Sent)];

    // Another member's picture is made anew at most once in a frame, however many changes that member sends.
    private bool m_isPictureOutdated;

    // Pictures are removed by the beginning of their keys. Because of the point at the end, the key of object 123 doesn't begin
    // with that of object 12.
    private string KeyPreview => $"{k_KeyPreview}{Object.Id.ToString(CultureInfo.InvariantCulture)}.";

    // In a mode with sides, the player's own side is blue in the lobby, as it will be in the match.
    private Color ShownColour => PlayerPalette.Shown(
        GameSettings.Instance?.mode?.FindSideAsSeen(playerColor, Own?.playerColor ?? default)?.TeamColor ?? playerColor);

    private static Color[] Sides => GameSettings.Instance?.mode?.Sides ?? [];

    /// <summary>
    /// Takes the next colour that no other member has, or keeps the present one if there is none. In a mode with sides, the
    /// player changes to the next side's colour, which others may have too.
    /// </summary>
    public void colorChange()
    {
        if (!CanChange)
            return;
        if (Sides.Length > 0)
            ChangeSide();
        else
            TakeFreeColour();
    }

    /// <summary>
    /// Changes to the next side. A player without a side gets the one that most members have chosen and that still has a place,
    /// so that friends fight together. Bots fill the other side.
    /// </summary>
    private void ChangeSide()
    {
        var sides = Sides;
        var own = Array.FindIndex(sides, side => IsSame(side, playerColor));
        playerColor = own >= 0
            ? sides[(own + 1) % sides.Length]
            : sides.Where(side => CountOn(side) * sides.Length < GameSettings.Instance!.currentMatchGame.MaxSize)
                .DefaultIfEmpty(sides[0]).MaxBy(CountOn);

        static int CountOn(Color side) =>
            LobbyManager.Instance?.users.Values.Count(member => IsSame(member.playerColor, side)) ?? 0;
    }

    private void TakeFreeColour()
    {
        var taken = LobbyManager.Instance?.users.Values.Select(static member => IndexOf(member.playerColor)).ToHashSet() ?? [];
        var own = Math.Max(0, IndexOf(playerColor));
        for (var i = 1; i <= Colors.Length; i++)
        {
            var next = (own + i) % Colors.Length;
            if (taken.Contains(next))
                continue;
            playerColor = Colors[next];
            return;
        }
    }

    /// <summary>
    /// Changes this player's colour if another member has chosen the same one at the same moment. Both devices come to the same
    /// decision about which player changes: a player who is ready keeps the colour, otherwise the order of the usernames decides.
    /// </summary>
    private void GiveWay(UIRowLobbyUserEntry other)
    {
        if (other == this || readyToBegin || IndexOf(playerColor) < 0 || !IsSame(other.playerColor, playerColor))
            return;
        if (IsLater(other))
            TakeFreeColour();
    }

    // Colours are sent as bytes, so they are compared in that form.
    private static bool IsSame(Color one, Color other) => one.ToHex() == other.ToHex();

    private static int IndexOf(Color colour) => Array.FindIndex(Colors, choice => IsSame(choice, colour));

    private void ShowColour()
    {
        foreach (var graphic in m_imgColor)
            graphic.Color = ShownColour.WithAlpha(graphic.Color.A);
        ShowVehicle();
    }

    private void ShowVehicle()
    {
        var vehicle = TankLibrary.GetTankDataForId(vehicleData.vehicleID ?? "");
        m_vehicleName.Phrase = vehicle.name.Length > 0 ? Phrase.Of(vehicle.name) : "";
        if (m_vehicle is null)
        {
            ShowLocalUnlockedTanksOptions();
            return;
        }
        m_vehicle.Enabled = vehicle.displayPrefab is not null;
        m_isPictureOutdated = true;
    }

    private void ShowPicture()
    {
        m_isPictureOutdated = false;
        if (m_vehicle is not { Enabled: true } || !IsRunning)
            return;
        var vehicle = TankLibrary.GetTankDataForId(vehicleData.vehicleID ?? "");
        var preview = PreviewTanks.GetPreviewTanks(KeyPreview, "") ?? PreviewTanks.AddTankPreview(
            KeyPreview, "", vehicle, m_PrefabTankPreview, m_vehicle, fitsCamera: true, null, null,
                durability: GameConsts.k_maxDurability);
        preview.ShowVehicle(vehicle);
        PreviewPaint.Paint(preview.tankRotatorPreview.render!.Object, ShownColour);
        PreviewTanks.ApplyDecal(vehicleData.decal, vehicleData.skin, vehicleData.durability, preview);
    }
}
