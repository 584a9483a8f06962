using Ironvale.Profile;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage;

/// <summary>
/// A carousel of vehicles with live pictures. <see cref="VehicleGlideContext"/> has the settings that the carousel shares with
/// its cells.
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

    public SceneObject? m_ArrowLeft { get; set; }

    public SceneObject? m_ArrowRigth { get; set; }

    public float m_CelSize { get; set; } = 256;

    /// <summary>Raised with the cell that was pressed.</summary>
    public Signal<UITankSelection> OnClickCell => m_OnClickCell;

    /// <summary>The prefix of the keys under which <see cref="PreviewTanks"/> keeps the cells' live pictures.</summary>
    public string idPreview
    {
        set
        {
            CreateContex();
            Context.idPreview = value;
        }
    }

    public bool showDurabilitty
    {
        set
        {
            m_showDurability = value;
            CreateContex();
        }
    }

    public bool autoResizeCamera
    {
        set
        {
            m_autoResizeCamera = value;
            CreateContex();
        }
    }

    /// <summary>The colour in which vehicles are shown from the next <see cref="Init"/> on.</summary>
    public Color? paint { set => Context.paint = value; }

    public void showHideArrow(bool show)
    {
        m_ArrowLeft?.Active = show;
        m_ArrowRigth?.Active = show;
    }

    /// <summary>The index of a vehicle; -1 if it isn't in the carousel.</summary>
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
        // A carousel with one or two vehicles doesn't loop, because a vehicle would be visible twice.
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

    /// <summary>Draws the middle cell above the others, because the pictures are wider than the cells.</summary>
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
