using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>
/// The short messages that appear over all screens: in most menus at the bottom, in a match at the left side.
/// <see cref="ToastColumn"/> shows and hides them.
/// </summary>
internal static class Messages
{
    // The height of a message above the bottom of the screen in menus. There it lies between the menus' buttons.
    private const float Lift = 40;
    private const float MostWidth = 620;

    public static readonly Template Row = new("MessageRow", static row =>
    {
        var line = row.Add<UiRect>();
        line.Size = new Vector2(MostWidth, 40);
        var middle = row.Add<RowLayout>();
        middle.Align = Align.Centre;
        var plate = line.AddRow("Plate", 10, new Edges(18, 3));
        plate.Align = Align.Centre;
        plate.Stretches = false;
        plate.Object.Add(new Panel { Style = Theme.Glass, TakesPointer = false });
        plate.Object.Add<UiGroup>();
        plate.Object.Add(new FadesOverTank { m_OverEnemies = 0.4f });
        var picture = plate.Rect.AddImage("Icon");
        picture.KeepsAspect = true;
        picture.TakesPointer = false;
        picture.Object.Active = false;
        var text = plate.Rect.AddLabel("Text", "", Theme.Strong);
        // Keeps the text readable while the plate is transparent.
        text.AddEdge();
        row.Add(new InGameNotification
        {
            m_NotificationText = text,
            m_Notification = row.Add(new bbIcon { rawImage = picture }),
        });
    });

    /// <summary>Adds a point at the bottom of the screen, and above it the column that holds the messages.</summary>
    public static UiRect BuildColumn(UiRect canvas)
    {
        var start = canvas.Add("Messages").At(Align.Bottom, 0, 0, MostWidth, 0);
        var column = start.AddColumn("Column", Theme.SmallGap);
        column.Align = Align.Bottom;
        column.Rect.At(Align.Bottom, 0, Lift, MostWidth, 400);
        return start;
    }
}
