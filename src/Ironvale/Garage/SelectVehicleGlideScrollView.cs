using Ironvale.Profile;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage;

/// <summary>
/// Vehicles side by side, each alive. See <see cref="VehicleGlideContext"/> for the settings that it shares with its cells.
/// </summary>
public sealed class SelectVehicleGlideScrollView : KvoGlideScrollViewBase<VehicleData, VehicleGlideContext>
{
    private readonly Signal<UITankSelection> m_OnClickCell = new();

    public bool m_showDurability { get; set; }

    public Template? m_prefabTankPreview { get; set; }

    public bool m_autoResizeCamera { get; set; }

    public Curve? m_SceleCurve { get; set; }

    public Curve? m_yCurve { get; set; }

    public Curve? m_AlphaCurve { get; set; }

    public Curve? m_LightCurve { get; set; }

    /// <summary>Shown when there is more than one vehicle.</summary>
    public SceneObject? m_ArrowLeft { get; set; }

    public SceneObject? m_ArrowRigth { get; set; }

    public float m_CelSize { get; set; } = 256;

    /// <summary>Hears which cell was pressed.</summary>
    public Signal<UITankSelection> OnClickCell => m_OnClickCell;

    /// <summary>Begins the keys of the previews.</summary>
    [NotAuthored]
    public string idPreview
    {
        set
        {
            CreateContex();
            Context.idPreview = value;
        }
    }

    [NotAuthored]
    public bool showDurabilitty
    {
        set
        {
            m_showDurability = value;
            CreateContex();
        }
    }

    [NotAuthored]
    public bool autoResizeCamera
    {
        set
        {
            m_autoResizeCamera = value;
            CreateContex();
        }
    }

    public void showHideArrow(bool show)
    {
        m_ArrowLeft?.Active = show;
        m_ArrowRigth?.Active = show;
    }

    /// <summary>Where a vehicle stands; -1 when it isn't there.</summary>
    public int IndexOf(string vehicleId)
    {
        var vehicles = GetCellData();
        for (var i = 0; i < vehicles.Count; i++)
        {
            if (vehicles[i].vehicleID == vehicleId)
                return i;
        }
        return -1;
    }

    public override void Init(IList<VehicleData> items, bool refresh)
    {
        // Fewer would stand beside themselves.
        Loops = m_scrollPositionController.Loops = items.Count > 2;
        base.Init(items, refresh);
        showHideArrow(items.Count > 1);
    }

    protected override void OnCreated()
    {
        CreateContex();
        base.OnCreated();
        m_scrollPositionController.Moved += BringMiddleToFront;
    }

    /// <summary>The pictures are wider than the cells.</summary>
    private void BringMiddleToFront(float position)
    {
        var place = (int)MathF.Round(position);
        if (Cells.Count > 0)
            Cells[(place % Cells.Count + Cells.Count) % Cells.Count].Object.SiblingIndex = int.MaxValue;
    }

    private void CreateContex()
    {
        Context.showDurability = m_showDurability;
        Context.prefabTankPreview = m_prefabTankPreview;
        Context.autoResizeCamera = m_autoResizeCamera;
        Context.sceleCurve = m_SceleCurve;
        Context.yCurve = m_yCurve;
        Context.alphaCurve = m_AlphaCurve;
        Context.lightCurve = m_LightCurve;
        Context.celSize = m_CelSize;
        Context.OnPressedCell = OnPressedCell;
    }

    private void OnPressedCell(UITankSelection cell)
    {
        if (m_scrollPositionController.Interactable)
            m_OnClickCell.Raise(cell);
    }
}
