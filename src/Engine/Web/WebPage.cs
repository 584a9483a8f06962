using AngleSharp;
using AngleSharp.Dom;
using AngleSharp.Html.Dom;
using AngleSharp.Js;
using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Web;

/// <summary>
/// A web page with its scripts. They come from strangers: they run on a thread of their own with limited time and memory, see
/// only their page, and reach nothing else of this device. Everything is told on the main thread, and nothing after
/// <see cref="Close"/>.
/// </summary>
public sealed partial class WebPage
{
    private const int MostBytes = 1 << 20;
    private const int MostWaitingMessages = 20;

    // Milliseconds between two changes that are shown.
    private const int ShownEvery = 100;

    private readonly PageThread thread;
    private readonly PageResources resources;
    private readonly Uri address;

    // The elements that are shown now and can be clicked, with their numbers.
    private Dictionary<IElement, int> clickable = [];
    private int lastNumber;
    private IDocument? document;
    private List<PageBlock> shown = [];
    private int waitingMessages;
    private volatile bool isClosed;

    /// <param name="address">The page's address, or one to which the links of a given text are added.</param>
    public WebPage(Uri address)
    {
        this.address = address;
        resources = new PageResources(address);
        thread = new PageThread(budget, ShowChanges);
    }

    /// <summary>Called with everything that the page shows, at first and after each change.</summary>
    public Action<IReadOnlyList<PageBlock>>? Changed { get; init; }

    /// <summary>Called once, when the page and its scripts are loaded.</summary>
    public Action? Loaded { get; init; }

    /// <summary>Called with the reason when the page can't be shown.</summary>
    public Action<string>? Failed { get; init; }

    /// <summary>Called with each text that a script passes to <c>game.send</c>.</summary>
    public Action<string>? Messaged { get; init; }

    /// <summary>Called with the address when the player or a script follows a link.</summary>
    public Action<string>? Followed { get; init; }

    /// <param name="html">The page's text; null to load it from its address.</param>
    public void Open(string? html = null) => thread.Post(() => Load(html));

    /// <summary>Ends the page, and a script that is running at its next statement.</summary>
    public void Close()
    {
        isClosed = true;
        budget.Close();
        thread.Close();
    }

    /// <summary>Clicks an element of a <see cref="PageBlock"/>, unless the page has removed it meanwhile.</summary>
    public void Click(int element) => thread.Post(
        () => (clickable.FirstOrDefault(pair => pair.Value == element).Key as IHtmlElement)?.DoClick());

    /// <summary>Runs a script in the page.</summary>
    public void Run(string script) => thread.Post(() => document?.ExecuteScript(script));

    /// <summary>Loads a picture of this page. The callback gets null if there is none.</summary>
    public void LoadPicture(string picture, Action<Picture?> loaded) => Task.Run(() =>
    {
        Picture? read = null;
        try
        {
            read = PictureReader.Read(resources.Read(new Uri(picture)).Content);
        }
        catch (Exception e)
        {
            Log.Warning($"The picture {picture} can't be shown: {e.Message}");
        }
        Tell(() => loaded(read));
    });

    private async void Load(string? html)
    {
        try
        {
            var page = html is null ? resources.Read(address) : new PageResource(address, Encode(html), "text/html; charset=utf-8");
            document = await BrowsingContext.New(Configure()).OpenAsync(response => response
                .Address(page.Address.AbsoluteUri)
                .Header("Content-Type", page.Type)
                .Content(new MemoryStream(page.Content, 0, Math.Min(page.Content.Length, MostBytes)), shouldDispose: true));
            Tell(() => Loaded?.Invoke());
        }
        catch (Exception e)
        {
            Tell(() => Failed?.Invoke($"{address} can't be shown: {e.Message}"));
        }
    }

    private static byte[] Encode(string html) => System.Text.Encoding.UTF8.GetBytes(html);

    private void ShowChanges()
    {
        if (document is null || isClosed)
            return;
        var numbers = new Dictionary<IElement, int>();
        var blocks = PageReader.Read(document, element => numbers[element] = NumberOf(element));
        clickable = numbers;
        if (blocks.SequenceEqual(shown))
            return;
        shown = blocks;
        Tell(() => Changed?.Invoke(blocks));
        Thread.Sleep(ShownEvery);
    }

    private int NumberOf(IElement element) => clickable.TryGetValue(element, out var known) ? known : ++lastNumber;

    private void Tell(Action news) => GameLoop.Post(() =>
    {
        if (!isClosed)
            news();
    });
}
