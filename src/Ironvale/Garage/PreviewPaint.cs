using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage;

/// <summary>
/// The colours of vehicles in menus, below their camouflage. In menus that are opened during a match, all vehicles have the
/// player's colour in that match. Otherwise the player's own vehicles are blue, and the others take turns with a few colours.
/// </summary>
public static class PreviewPaint
{
    private static readonly Color[] Colours =
        [PlayerPalette.Blue, .. new[] { 0xE0503F, 0x5E9A4A, 0xE8A33A, 0x2F8C8C, 0x8A63B8 }.Select(Color.FromRgb)];

    private static readonly Dictionary<(Template, Color), Texture> s_Pictures = [];

    public static Color Of(string vehicleId)
    {
        if (OfPlayer is { } colour)
            return colour;
        return PlayerDataManager.Instance is { } player && player.IsTankUnlocked(vehicleId)
            ? PlayerPalette.Blue
            : Of(Math.Max(0, TankLibrary.GetTankIndexForId(vehicleId)));
    }

    /// <summary>The colour that the player has in the present match; null without one.</summary>
    private static Color? OfPlayer => GameManager.OwnTank?.m_PlayerIdentity?.Paint;

    /// <param name="index">The vehicle's index in the catalogue.</param>
    public static Color Of(int index) => Colours[index % Colours.Length];

    /// <summary>Returns a small picture of a vehicle in its present colour, without decals.</summary>
    public static Texture? PictureOf(TankTypeDefinition vehicle)
    {
        if (vehicle.displayPrefab is not { } model)
            return null;
        var skin = PlayerDataManager.Instance?.SelectedSkin(vehicle.id) ?? "";
        var colour = UpgradeLibrary.skinList.FindByName(skin)?.skinComo.Mixed.WithAlpha(1) ?? Of(vehicle.id);
        if (!s_Pictures.TryGetValue((model, colour), out var picture))
            s_Pictures[(model, colour)] = picture = ModelPicture.Make(model, colour);
        return picture;
    }

    public static void Paint(SceneObject model, Color colour)
    {
        foreach (var part in model.GetAllInTree<MeshRenderer>(includeInactive: true))
            part.Paint = colour;
    }
}
