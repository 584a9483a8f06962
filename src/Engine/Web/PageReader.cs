/*
 * Turns a parsed page into a flat list of blocks by walking its body once, depth first. Text
 * collects in a buffer while the walk stays within inline elements; whatever starts or ends a
 * block calls End, which turns the buffer into a block of the current kind and puts the links
 * found in it behind. Pictures, buttons and lines first flush the buffer too, so that blocks keep
 * the order of the page. The fields hold the state of one walk, so Read makes a new reader for
 * each page.
 */
using System.Text;
using AngleSharp.Css;
using AngleSharp.Css.Dom;
using AngleSharp.Dom;
using AngleSharp.Html.Dom;

namespace Ironvale.Engine.Web;

/// <summary>
/// Reads what a page shows, as blocks one below another. Everything is limited, since pages can come from any website.
/// </summary>
internal sealed class PageReader
{
    private const int MostBlocks = 200;
    private const int MostElements = 5000;
    private const int MostCharacters = 4000;
    private const int MostOfButton = 80;

    private readonly List<PageBlock> blocks = [];
    private readonly StringBuilder text = new();
    private readonly List<PageBlock> links = [];
    private readonly Func<IElement, int> number;

    // Null for a page without style sheets, whose elements needn't be looked up there.
    private readonly IStyleCollection? styles;
    /// <summary>
    /// The kind and bullet for the text being collected. Other sets them for a block element and
    /// restores them afterwards.
    /// </summary>
    private PageBlockKind kind = PageBlockKind.Text;
    private string bullet = "";
    private int elements;
    private bool isInLink;
    /// <summary>
    /// True until text other than white space is found outside a link. End then leaves out the
    /// text, which the link buttons would only repeat.
    /// </summary>
    private bool isOnlyLinks = true;

    private PageReader(IDocument document, Func<IElement, int> number)
    {
        this.number = number;
        if (document.StyleSheets.Length > 0)
            styles = document.DefaultView!.GetStyleCollection(new DefaultRenderDevice());
    }

    /// <param name="document">The page.</param>
    /// <param name="number">Gives an element that can be clicked its number.</param>
    public static List<PageBlock> Read(IDocument document, Func<IElement, int> number)
    {
        var reader = new PageReader(document, number);
        if (document.Body is { } body)
            reader.Children(body);
        // Text after the last block element is still in the buffer here.
        reader.End();
        return reader.blocks;
    }

    private void Children(INode parent)
    {
        // Asking a node for the next one would take longer and longer in a page with many.
        foreach (var node in parent.ChildNodes)
        {
            // Checked before each node, so once a limit is reached, all levels of the recursion
            // return in turn.
            if (blocks.Count >= MostBlocks || elements >= MostElements)
                return;
            if (node is IText { Data: var words })
            {
                Append(words);
                isOnlyLinks &= isInLink || string.IsNullOrWhiteSpace(words);
            }
            else if (node is IHtmlElement element)
            {
                // Hidden elements count too, but not what is inside them, since the walk doesn't
                // enter them.
                elements++;
                if (IsShown(element))
                    Element(element);
            }
        }
    }

    /// <summary>
    /// The buffer never exceeds the limit, so the count can't be negative: with 3990 characters
    /// held, a text of 25 adds its first 10.
    /// </summary>
    private void Append(string words) => text.Append(words, 0, Math.Min(words.Length, MostCharacters - text.Length));

    private bool IsShown(IHtmlElement element) => !element.IsHidden
        && element.LocalName is not ("script" or "style" or "template" or "noscript" or "select" or "textarea" or "iframe")
        && !(element.HasAttribute("style") && element.GetStyle().GetDisplay() == "none")
        && styles?.ComputeExplicitStyle(element).GetDisplay() != "none";

    private void Element(IHtmlElement element)
    {
        switch (element)
        {
            case IHtmlBreakRowElement:
                // Marks a line break. Line feeds in the page's source are mere white space, so End
                // needs another character to tell them apart.
                Append("\v");
                break;
            case IHtmlHrElement:
                End();
                Add(new PageBlock(PageBlockKind.Line, ""));
                break;
            case IHtmlImageElement { Source.Length: > 0 } image:
                End();
                Add(new PageBlock(PageBlockKind.Picture, Line(image.AlternativeText ?? ""), image.Source, Clicked(image)));
                break;
            // The link's words stay in the running text, and its button waits in the list until
            // End. A link around an image goes to the default case instead, where the picture
            // becomes what is clicked.
            case IHtmlAnchorElement { Href.Length: > 0 } link when link.QuerySelector("img") is null:
                isInLink = true;
                Children(link);
                isInLink = false;
                links.Add(new PageBlock(PageBlockKind.Link, Line(link.TextContent), "", number(link)));
                break;
            case IHtmlButtonElement:
            case IHtmlInputElement { Type: "button" or "submit" }:
                End();
                var caption = element is IHtmlInputElement input ? input.Value : element.TextContent;
                Add(new PageBlock(PageBlockKind.Button, Line(caption), "", number(element)));
                break;
            default:
                Other(element);
                break;
        }
    }

    private void Other(IHtmlElement element)
    {
        if (IsInline(element))
        {
            Children(element);
            return;
        }
        // The text before this element must be flushed while the kind around it still applies.
        End();
        // Elements without a kind of their own inherit it, so a paragraph in a list item is still
        // an item with the same bullet.
        var (kindAround, bulletAround) = (kind, bullet);
        (kind, bullet) = element.LocalName switch
        {
            "h1" => (PageBlockKind.Title, ""),
            "h2" or "h3" or "h4" or "h5" or "h6" => (PageBlockKind.Heading, ""),
            "li" => (PageBlockKind.Item, BulletOf(element)),
            _ => (kind, bullet),
        };
        Children(element);
        End();
        (kind, bullet) = (kindAround, bulletAround);
    }

    private static bool IsInline(IElement element) => element.LocalName is "a" or "abbr" or "b" or "big" or "cite" or "code"
        or "em" or "font" or "i" or "kbd" or "label" or "mark" or "q" or "s" or "small" or "span" or "strong" or "sub" or "sup"
        or "td" or "th" or "time" or "u" or "var";

    /// <summary>
    /// In an ordered list that starts at 3, the item with index 2 gets "5.".
    /// </summary>
    private static string BulletOf(IElement item) =>
        item.ParentElement is IHtmlOrderedListElement list ? $"{list.Start + item.Index()}." : "•";

    /// <summary>
    /// Ends a block of text. Its links follow as buttons; a text that is nothing but links is only the buttons.
    /// </summary>
    private void End()
    {
        // Splitting comes first, because Words would treat the break marks as white space. "a
        // b\v\vc" becomes "a b", an empty line and "c"; empty lines at either end are trimmed.
        var lines = text.ToString().Split('\v').Select(Words);
        var shown = string.Join('\n', lines).Trim('\n');
        text.Clear();
        if (shown.Length > 0 && !isOnlyLinks)
            Add(new PageBlock(kind, kind == PageBlockKind.Item ? $"{bullet}  {shown}" : shown));
        foreach (var link in links)
            Add(link);
        links.Clear();
        isOnlyLinks = true;
    }

    private void Add(PageBlock block)
    {
        // A link or button without a caption is dropped, while a line or a picture without a
        // description stays. The limit is tested again because one End can add many links.
        var isEmpty = block.Kind is PageBlockKind.Link or PageBlockKind.Button && block.Text.Length == 0;
        if (!isEmpty && blocks.Count < MostBlocks)
            blocks.Add(block);
    }

    /// <summary>
    /// Looks for a link or button around the image, at any height, and gives 0 if there is none.
    /// </summary>
    private int Clicked(IElement image) => image.Closest("a[href], button") is { } link ? number(link) : 0;

    private static string Line(string text) => Cut(Words(text));

    private static string Words(string text) =>
        string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));

    /// <summary>
    /// A text of 81 characters becomes its first 79 and the ellipsis, which makes 80.
    /// </summary>
    private static string Cut(string text) => text.Length > MostOfButton ? text[..(MostOfButton - 1)] + "…" : text;
}
