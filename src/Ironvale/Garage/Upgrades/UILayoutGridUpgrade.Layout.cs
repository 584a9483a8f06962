using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

// Arranges the items for sale in a grid, below the badges of the ranks that they need.
public sealed partial class UILayoutGridUpgrade
{
    private const float k_quarter = 0.25f;
    private const float k_scrollSeconds = 0.08f;
    private const float k_unavailableAlpha = 0.5f;

    private static readonly Color Unavailable = new(0.5f, 0.5f, 0.5f);

    // The gap between the columns.
    private float m_gap;

    // The layout of the items; null before it is computed.
    private GridUpgrade? m_model;

    // In canvas units: the height of the badges, the size of the cells, the gap between rows, and the margin around the grid.
    public float m_headHeight { get; set; } = 64;
    public float m_width { get; set; } = 72;
    public float m_height { get; set; } = 72;
    public float m_spacing { get; set; } = 17;
    public float m_margem { get; set; } = 8;

    /// <summary>The limits of the gap between columns. It becomes smaller if there are many columns.</summary>
    public float m_widestGap { get; set; } = 38;
    public float m_narrowestGap { get; set; } = 12;

    public ScrollView m_ScrollDetail { get; set; } = null!;

    /// <summary>The row with one badge for each rank.</summary>
    public UiRect m_Head { get; set; } = null!;

    /// <summary>The area with the items.</summary>
    public UiRect m_Detail { get; set; } = null!;

    /// <summary>The lines that lead from items that the player doesn't own to those that they need.</summary>
    public Lines m_UILineRender { get; set; } = null!;

    /// <summary>The lines that lead from the player's own items to those that they need.</summary>
    public Lines m_openLines { get; set; } = null!;

    /// <summary>The template of a cell.</summary>
    public Template m_cellTemplate { get; set; } = null!;

    public SceneObject m_UpButtonPanel { get; set; } = null!;

    public SceneObject m_LeftButtonPanel { get; set; } = null!;

    public SceneObject m_DowButtonPanel { get; set; } = null!;

    public SceneObject m_RigthButtonPanel { get; set; } = null!;

    /// <summary>
    /// Scrolls by a number of quarters of the way between top and bottom: up, or down if the number is negative.
    /// </summary>
    public void moveScrollUp(int pPosition) => ScrollTo(
        m_ScrollDetail.VerticalPosition, pPosition, position => m_ScrollDetail.VerticalPosition = position);

    public void moveScrollRight(int pPosition) => ScrollTo(
        m_ScrollDetail.HorizontalPosition, pPosition, position => m_ScrollDetail.HorizontalPosition = position);

    private void ScrollTo(float from, int quarters, Action<float> scroll)
    {
        var to = Math.Clamp(from + quarters * k_quarter, 0, 1);
        if (to != from)
            Tween.Of(m_ScrollDetail).To(() => from, position => scroll(position), to, k_scrollSeconds).Play();
    }

    /// <summary>Creates the layout and returns the cell to choose first.</summary>
    private UICelUpgInventory? BuildLayout()
    {
        var model = new GridUpgrade(Shown.Family.itemList, Shown.tree, Shown.forceEnableItens);
        if (m_Head.Object.Children.Count != model.headGrid.Count)
        {
            Log.Error("numero de colunas do head inválido");
            return null;
        }
        m_model = model;
        var chosen = FillCells(model);
        Arrange();
        m_ScrollDetail.VerticalPosition = 1;
        return chosen ?? m_Detail.Object.GetInTree<UICelUpgInventory>();
    }

    /// <summary>Places everything. It is called again when the window changes its shape.</summary>
    private void Arrange()
    {
        if (m_model is not { } model)
            return;
        var last = model.headGrid[^1].GetLastIndexCol();
        var room = m_ScrollDetail.Viewport!.Width - 2 * m_margem - m_width * (last + 1);
        m_gap = Math.Clamp(room / Math.Max(1, last), m_narrowestGap, m_widestGap);
        var width = m_width * (last + 1) + m_gap * last + 2 * m_margem;
        var height = model.grid.Count * m_height + (model.grid.Count - 1) * m_spacing + 2 * m_margem;
        m_Head.Size = new Vector2(width, m_headHeight);
        m_Detail.Size = new Vector2(width, height);
        m_ScrollDetail.Content!.Size = new Vector2(width, m_headHeight + height);
        ShowArrows();
        foreach (var head in model.headGrid)
            PlaceHead(head);
        PlaceCells(model);
        DrawLines(model);
    }

    private void ShowArrows()
    {
        var size = m_ScrollDetail.Content!.Size;
        var seen = m_ScrollDetail.Viewport!.Size;
        m_UpButtonPanel.Active = m_DowButtonPanel.Active = seen.Y < size.Y;
        m_LeftButtonPanel.Active = m_RigthButtonPanel.Active = seen.X < size.X;
    }

    private void PlaceHead(GridUpgrade.Head head)
    {
        var cell = m_Head.Object.Children[head.Patent - 1].Require<UICelHeadUpgInventory>();
        var step = m_width + m_gap;
        var rect = cell.Object.Require<UiRect>();
        rect.PlaceFromLeft(m_margem - 0.5f * m_gap + head.startIndexCol * step, head.CountColuns * step);
        rect.PlaceFromTop(0, m_headHeight);
        cell.AssingItem(head.Patent, m_GrayscaleMaterial, m_NoGrayscaleMaterial);
    }

    /// <summary>The places that have an item, in the order of their cells.</summary>
    private static IEnumerable<ItemCelUpgrade> ItemsOf(GridUpgrade model) =>
        model.grid.SelectMany(static row => row)
            .Where(static place => place.item is { } item && item != BlackItemUpgrade.BlackItem);

    private void PlaceCells(GridUpgrade model)
    {
        foreach (var (i, place) in ItemsOf(model).Index())
        {
            var cell = m_Detail.Object.Children[i].Require<UiRect>();
            cell.PlaceFromLeft(m_margem + (place.col - 1) * (m_width + m_gap), m_width);
            cell.PlaceFromTop(m_margem + (place.row - 1) * (m_height + m_spacing), m_height);
        }
    }

    private UICelUpgInventory? FillCells(GridUpgrade model)
    {
        var chosen = (UICelUpgInventory?)null;
        var count = 0;
        foreach (var place in ItemsOf(model))
        {
            var item = place.item!;
            if (m_Detail.Object.Children.Count <= count)
                m_cellTemplate.Make(m_Detail.Object);
            var cell = m_Detail.Object.Children[count++].Require<UICelUpgInventory>();
            Fill(cell, item);
            if (chosen is null && item.itemName == Shown.lestSelectedItem?.itemName)
                chosen = cell;
        }
        for (var i = count; i < m_Detail.Object.Children.Count; i++)
            m_Detail.Object.Children[i].Active = false;
        MarkOffers();
        return chosen;
    }

    /// <summary>Marks the items for which the player needs nothing but coins. Each purchase can change them.</summary>
    private void MarkOffers()
    {
        foreach (var cell in m_Detail.Object.GetAllInTree<UICelUpgInventory>())
            cell.ShowWhetherForSale(cell.Avaliable && HasNeeded(cell.item!));
    }

    private void Fill(UICelUpgInventory cell, IItemUpgrade item)
    {
        cell.Object.Active = true;
        cell.Object.LocalScale = Vector3.One;
        cell.AssingItem(item, m_GrayscaleMaterial, m_NoGrayscaleMaterial);
        // Boosters can be bought repeatedly, so they are locked only if the player's rank is too low.
        cell.isLock = item is ConsumableItem ? !cell.Avaliable : item.itemName != GameConsts.k_selectTank && !IsOwned(item);
        if (!cell.isLock && item is not ConsumableItem)
            cell.img.Material = m_NoGrayscaleMaterial;
        AssingImgPreConfig(cell, isLarge: false);
        // Actions that a step of the tutorial has set are kept.
        cell.onClickElement ??= UseBySubmit;
        cell.onSelectElement ??= onSelectElement;
        cell.playSoundSelection = false;
        cell.borderColor = BorderOf(cell);
        cell.playSoundSelection = true;
        ShowStock(cell);
        cell.Object.Require<UiGroup>().Alpha = cell.Avaliable || !cell.isLock ? 1 : k_unavailableAlpha;
    }

    private static void ShowStock(UICelUpgInventory cell)
    {
        if (cell.item is ConsumableItem booster && Player.GetMyConsumableItem(booster.itemName) is not null)
        {
            UIUpgradePanel.ShowBooster(cell, booster);
            return;
        }
        cell.tx_count.Text = "";
        cell.UsingItemConsumable(false, TimeSpan.Zero, TimeSpan.Zero);
    }

    private Color BorderOf(UICelUpgInventory cell) =>
        !cell.isLock ? m_UnSelectColor : cell.Avaliable ? m_UnSelectColor.WithAlpha(0.35f) : Unavailable.WithAlpha(0.3f);

    private static bool IsOwned(IItemUpgrade item) => FamilyUpgradeBase.getItemInList(item, Shown.MyItems) is not null;

    /// <summary>Draws the lines. A line within a row or between neighbours is straight; others have a corner.</summary>
    private void DrawLines(GridUpgrade model)
    {
        m_UILineRender.Points.Clear();
        m_openLines.Points.Clear();
        if (!Shown.tree)
            return;
        for (var row = 0; row < model.grid.Count; row++)
        {
            for (var column = 0; column < model.grid[row].Count; column++)
            {
                foreach (var needed in model.grid[row][column].item?.preReq ?? [])
                    DrawLine(model, needed, row, column);
            }
        }
    }

    private void DrawLine(GridUpgrade model, IItemUpgrade needed, int row, int column)
    {
        var neededRow = 0;
        var neededColumn = 0;
        if (!model.GetPosition(needed, ref neededRow, ref neededColumn))
            return;
        var item = model.grid[row][column].item!;
        var points = (IsOwned(item) || item.itemName == GameConsts.k_selectTank ? m_openLines : m_UILineRender).Points;
        var from = CentreOf(row, column);
        var to = CentreOf(neededRow, neededColumn);
        var rows = Math.Abs(row - neededRow);
        points.Add(from);
        if (rows > 1 || (rows == 1 && Math.Abs(column - neededColumn) > 1))
        {
            var corner = rows > 1 ? CentreOf(row, neededColumn) : CentreOf(neededRow > row ? row + 1 : row, neededColumn + 1);
            points.Add(corner);
            points.Add(corner);
        }
        points.Add(to);
    }

    // The position of a cell's centre, measured from the lower left corner of the area with the items.
    private Vector2 CentreOf(int row, int column) => new(
        m_margem + m_width / 2 + column * (m_width + m_gap),
        m_Detail.Height - m_margem - m_height / 2 - row * (m_height + m_spacing));
}
