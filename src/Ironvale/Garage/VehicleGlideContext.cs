using Ironvale.UI.Widgets;

namespace Ironvale.Garage;

/// <summary>
/// The settings that a <see cref="SelectVehicleGlideScrollView"/> shares with its cells, each of which shows a live picture of
/// one vehicle. Each curve gets the cell's position in the view, of which 0.5 is the middle, and returns the value for that
/// position.
/// </summary>
public sealed class VehicleGlideContext : KvoGlideContext
{
    public bool showDurability { get; set; }

    /// <summary>The template of each live picture's stand and camera.</summary>
    public Template? prefabTankPreview { get; set; }

    /// <summary>The prefix of the keys under which <see cref="PreviewTanks"/> keeps the live pictures.</summary>
    public string idPreview { get; set; } = "";

    /// <summary>
    /// Whether the camera adapts to each vehicle's size. Otherwise the pictures show the different sizes of the vehicles.
    /// </summary>
    public bool autoResizeCamera { get; set; }

    /// <summary>The vehicle's scale.</summary>
    public Curve? sceleCurve { get; set; }

    /// <summary>The vehicle's height above the stand.</summary>
    public Curve? yCurve { get; set; }

    /// <summary>The opacity of <see cref="UITankSelection.m_canvasGroup"/>.</summary>
    public Curve? alphaCurve { get; set; }

    /// <summary>The brightness of the vehicle, from 0 to 1.</summary>
    public Curve? lightCurve { get; set; }

    /// <summary>The colour of all vehicles; null for the one that each usually has in menus.</summary>
    public Color? paint { get; set; }

    public Action<UITankSelection>? OnPressedCell { get; set; }

    /// <summary>The width and height of each picture in canvas units; 0 keeps the size that the picture already has.</summary>
    public float celSize { get; set; }
}
