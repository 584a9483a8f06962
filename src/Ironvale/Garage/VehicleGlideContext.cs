using Ironvale.UI.Widgets;

namespace Ironvale.Garage;

/// <summary>
/// How the cells of a <see cref="SelectVehicleGlideScrollView"/> show their vehicles. Curves go over the place in the view, 0.5
/// being the middle.
/// </summary>
public sealed class VehicleGlideContext : KvoGlideContext
{
    public bool showDurability { get; set; }

    /// <summary>The rig of each preview.</summary>
    public Template? prefabTankPreview { get; set; }

    /// <summary>Begins the keys of the previews.</summary>
    public string idPreview { get; set; } = "";

    /// <summary>Whether each vehicle fills its picture. Otherwise they show how large they are.</summary>
    public bool autoResizeCamera { get; set; }

    /// <summary>The vehicle's size.</summary>
    public Curve? sceleCurve { get; set; }

    /// <summary>The vehicle's height.</summary>
    public Curve? yCurve { get; set; }

    /// <summary>The cell's opacity.</summary>
    public Curve? alphaCurve { get; set; }

    /// <summary>How brightly the vehicle is lit, from 0 in the shade to 1.</summary>
    public Curve? lightCurve { get; set; }

    public Action<UITankSelection>? OnPressedCell { get; set; }

    /// <summary>The width and height of each picture; 0 leaves them as the cell has them.</summary>
    public float celSize { get; set; }
}
