using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Tutorial;

namespace Ironvale.Content.Panels.Parts;

/// <summary>The cards and arrows of lessons, in the training and in the menus.</summary>
internal static class LessonParts
{
    // Plainer than everything that can be pressed, or players would press the card.
    private static readonly PanelStyle Card = Theme.Glass with
    {
        Top = Color.FromRgb(0x1A2236).WithAlpha(0.94f), Bottom = Color.FromRgb(0x141B2B).WithAlpha(0.94f), Radius = 4,
    };

    private static readonly Texture Up = new("training arrow", 128, 128, static painter => painter
        .Polygon(Theme.Text, new(0.5f, 0), new(0, 0.52f), new(1, 0.52f))
        .Box(new Rect(0.24f, 0.46f, 0.52f, 0.54f), Theme.Text, 0.06f)
        .Polygon(Theme.Accent, new(0.5f, 0.08f), new(0.13f, 0.46f), new(0.87f, 0.46f))
        .Box(new Rect(0.31f, 0.42f, 0.38f, 0.51f), Theme.Accent, 0.02f));

    extension(UiRect parent)
    {
        /// <summary>
        /// Adds a card with an icon and one task in large letters. The caller places it, and can add more below the task, to
        /// <paramref name="lines"/>, or beside it, to the row that this returns.
        /// </summary>
        public RowLayout AddLessonCard(string icon, Phrase task, out ColumnLayout lines)
        {
            var card = parent.AddRow("Card", 20, new Edges(24, 14, 30, 14));
            card.FitsWidth = true;
            card.Stretches = false;
            card.Object.Add(new Panel { Style = Card, TakesPointer = false });
            card.Rect.AddIcon("Icon", icon, 34, Theme.Accent);
            lines = card.Rect.AddColumn("Lines", 4);
            lines.Rect.AddLabel("Task", task, Theme.Title);
            return card;
        }

        /// <summary>Adds an arrow, which is hidden at first.</summary>
        public UITutorialArrow AddLessonArrow(string name = "Arrow")
        {
            var arrow = parent.Add(name).At(Align.Centre, 0, 0, 64, 64);
            arrow.Object.Active = false;
            var image = arrow.AddImage("Image", Up);
            image.TakesPointer = false;
            return arrow.Object.Add(new UITutorialArrow { m_image = image, m_Jump = 5 });
        }
    }
}
