using Ironvale.Content.Panels;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Engine.Web;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Shows the blocks of a web page below one another, in the look of the game. What hasn't changed stays, so that a page that
/// counts seconds leaves the player's focus and place alone.
/// </summary>
internal sealed class PageRows(UiRect content, WebPage page)
{
    private const float k_widest = 760;
    private const float k_highest = 280;

    // The height of a picture that isn't loaded. A layout takes 0 for no wish.
    private const float k_unseen = 1;

    // Characters of the captions in a row of buttons.
    private const int k_mostInRow = 50;

    private readonly List<(PageBlock Block, SceneObject Shown)> m_rows = [];

    public void Show(IReadOnlyList<PageBlock> blocks)
    {
        var same = 0;
        while (same < Math.Min(blocks.Count, m_rows.Count) && Fits(same, blocks[same]))
            same++;
        for (var i = m_rows.Count - 1; i >= same; i--)
            Remove(i);
        for (var i = same; i < blocks.Count; i++)
            m_rows.Add((blocks[i], Make(blocks[i], i)));
    }

    /// <summary>Whether the object at that place can show the block; then it does so.</summary>
    private bool Fits(int index, PageBlock block)
    {
        var (old, shown) = m_rows[index];
        if (old == block)
            return true;
        if (old.Kind != block.Kind || block.Kind == PageBlockKind.Picture)
            return false;
        shown.GetAllInTree<Label>()[^1].Text = IsButton(block) ? Capital(block.Text) : block.Text;
        m_rows[index] = (block, shown);
        return true;
    }

    private void Remove(int index)
    {
        var (block, shown) = m_rows[index];
        var row = shown.Parent!;
        shown.Destroy();
        if (IsButton(block) && row.Children.Count == 0)
            row.Destroy();
        m_rows.RemoveAt(index);
    }

    private SceneObject Make(PageBlock block, int index) => block.Kind switch
    {
        PageBlockKind.Picture => MakePicture(block, index),
        PageBlockKind.Link => MakeButton(block, index, Theme.SteelButton, Icons.Link),
        PageBlockKind.Button => MakeButton(block, index, Theme.AccentButton),
        PageBlockKind.Line => content.AddPanel("Line", new PanelStyle(Color.White.WithAlpha(0.12f), 1)).Rect.AtLeast(0, 2).Object,
        PageBlockKind.Title => MakeText(block, Theme.Title),
        PageBlockKind.Heading => MakeText(block, Theme.Heading),
        _ => MakeText(block, Theme.Body with { Size = 18 }),
    };

    private SceneObject MakeText(PageBlock block, TextLook look)
    {
        var text = content.AddLabel("Text", "", look);
        text.Tags = false;
        text.Wrap = true;
        text.Text = block.Text;
        // A widget can be focused, which lets the player scroll through the text with keys or a pad.
        text.Object.Add<Widget>();
        return text.Object;
    }

    private SceneObject MakeButton(PageBlock block, int index, PanelStyle style, string icon = "")
    {
        var button = RowFor(block).AddMenuButton("Link", " ", style, icon);
        button.Rect.AtLeast(0, 46);
        button.Caption().Tags = false;
        button.Caption().Text = Capital(block.Text);
        button.Clicked.Add(() => page.Click(m_rows[index].Block.Element));
        return button.Object;
    }

    /// <summary>The row of the button before, if this one has room beside it; else a new one.</summary>
    private UiRect RowFor(PageBlock block)
    {
        if (m_rows.Count > 0 && IsButton(m_rows[^1].Block))
        {
            var last = m_rows[^1].Shown.Parent!;
            var others = m_rows.Where(other => other.Shown.Parent == last).Sum(static other => other.Block.Text.Length);
            if (others + block.Text.Length <= k_mostInRow)
                return last.Require<UiRect>();
        }
        var row = content.AddRow("Buttons");
        row.Stretches = false;
        return row.Rect;
    }

    // Many links are words in the middle of a sentence.
    private static string Capital(string caption) => char.ToUpper(caption[0], Strings.cultureInfo) + caption[1..];

    private static bool IsButton(PageBlock block) => block.Kind is PageBlockKind.Link or PageBlockKind.Button;

    private SceneObject MakePicture(PageBlock block, int index)
    {
        var image = content.AddImage("Picture");
        image.Color = Color.Clear;
        image.KeepsAspect = true;
        image.Radius = Theme.Radius;
        image.Rect.AtLeast(0, k_unseen);
        if (block.Element > 0)
            image.Object.Add<Button>().Clicked.Add(() => page.Click(m_rows[index].Block.Element));
        else
            image.Object.Add<Widget>();
        page.LoadPicture(block.Picture, picture =>
        {
            if (image.IsAlive())
                Fill(image, picture, block.Text);
        });
        return image.Object;
    }

    private static void Fill(Image image, Picture? picture, string description)
    {
        if (picture is null)
        {
            var text = image.Rect.AddLabel("Text", "", Theme.Note);
            text.Tags = false;
            text.Text = description;
            image.Rect.AtLeast(0, description.Length > 0 ? 20 : k_unseen);
            return;
        }
        var scale = MathF.Min(1, MathF.Min(k_widest / picture.Width, k_highest / picture.Height));
        image.Texture = new Texture("page", picture);
        image.Color = Color.White;
        image.Rect.AtLeast(0, picture.Height * scale);
    }
}
