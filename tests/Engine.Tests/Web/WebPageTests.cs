/*
 * Loads web pages from text and checks which blocks, messages and followed links come out of them.
 * Open creates the page with callbacks that write into the fields, and waits until it reports that
 * it has loaded. Tests then wait with SpinUntil for the blocks they expect, because scripts and
 * timers may change the page later. Other tests hold scripts to their limits: time, memory,
 * messages, and what they can reach outside the page.
 */
using System.Runtime.CompilerServices;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Web;

namespace Ironvale.Engine.Tests.Web;

public sealed class WebPageTests : World
{
    private readonly List<string> messages = [];
    private readonly List<string> followed = [];
    private IReadOnlyList<PageBlock> shown = [];
    private bool isLoaded;
    private WebPage? page;

    /// <summary>
    /// Joins the blocks into one string, so that a comparison covers their texts, their order and
    /// where one block ends.
    /// </summary>
    private string Shown => string.Join(" | ", shown.Select(static block => block.Text));

    public override void Dispose()
    {
        // The field stays null in a test that keeps its page in a local variable.
        page?.Close();
        base.Dispose();
    }

    /// <summary>
    /// The cases cover list numbers from a given start, a link inside a paragraph that is shown
    /// again as a block of its own, and three ways to hide a paragraph. They also cover changes by
    /// scripts during and after loading, and a script with a syntax error that must not stop the
    /// next one.
    /// </summary>
    [Theory]
    [InlineData("<h1>New <b>paint</b></h1>Red &amp; <i>blue</i><script>steal()</script>", "New paint | Red & blue")]
    [InlineData("<ul><li>a<li>b</ul><ol start=3><li>c</ol>one<br>two", "•  a | •  b | 3.  c | one\ntwo")]
    [InlineData("<p>See <a href=x>the map</a>.</p><a href=y>Mines</a>", "See the map. | the map | Mines")]
    [InlineData("<style>.x{display:none}</style><p class=x>a<p style='display:none'>b<p hidden>c<p>d", "d")]
    [InlineData("<p id=a>old</p><script>document.getElementById('a').textContent = 'new'</script>", "new")]
    [InlineData("<p id=a></p><script>window.onload = () => setTimeout(() => document.getElementById('a').append('later'))</script>", "later")]
    [InlineData("<script>nonsense(</script><script>document.write('<p>still here')</script>", "still here")]
    public void A_page_shows_its_content_after_its_scripts(string html, string expected)
    {
        Open(html);
        SpinUntil(() => Shown == expected);
    }

    [Fact]
    public void Buttons_and_links_do_what_the_page_says_and_a_closed_page_says_nothing_more()
    {
        Open("""
            <button onclick="this.textContent = 'Thanks'; game.send('vote')">Vote</button>
            <a href="sub/next.html">Next</a><a href="other.html" onclick="return false">Nowhere</a><a href="game:Vehicle?rhino">Rhino</a>
            """);
        SpinUntil(() => shown.Count == 4);
        // All four blocks are clicked, but two links are followed: the button sends a message
        // instead, and "Nowhere" cancels its click by returning false.
        foreach (var block in shown)
            page!.Click(block.Element);
        SpinUntil(() => followed.Count == 2 && shown[0].Text == "Thanks");
        Assert.Equal(["vote"], messages);
        // The relative link is resolved against the folder of the page, while the game link
        // arrives unchanged.
        Assert.Equal(["http://localhost:1/news/sub/next.html", "game:Vehicle?rhino"], followed);
        // The script sends without end, and the page is closed right after it was started. None of
        // its messages may arrive, not even while the loop steps on.
        page!.Run("for (;;) game.send('more')");
        page.Close();
        GameLoop.StepFor(0.1);
        Assert.Equal(["vote"], messages);
    }

    /// <summary>Each of these would stop the program or fill its memory if scripts could do what they like.</summary>
    [Theory]
    [InlineData("for (;;) ;")]
    [InlineData("setInterval(() => { for (;;) ; }, 1)")]
    [InlineData("function f() { Promise.resolve().then(f) } f()")]
    [InlineData("function f() { f() } f()")]
    [InlineData("const a = []; for (;;) a.push('x'.repeat(1000000) + a.length)")]
    [InlineData("for (let a = 'x'; ; a += a) ;")]
    [InlineData("const a = []; for (;;) a.push(new Uint8Array(1000000000))")]
    [InlineData("/^(a+)+$/.test('a'.repeat(40) + 'b')")]
    [InlineData("eval('['.repeat(100000))")]
    [InlineData("for (;;) document.body.append(document.createElement('p'))")]
    [InlineData("for (;;) game.send('flood')")]
    public void Scripts_that_want_too_much_end_and_the_page_stays(string script)
    {
        // Open waits for the page to report loading as done, so a script that were left running
        // would already fail the test here.
        Open($"<p>Paint</p><script>{script}</script>");
        // The start is compared and not the whole text, since one script may add paragraphs before
        // it is stopped.
        SpinUntil(() => Shown.StartsWith("Paint"));
        Assert.InRange(messages.Count, 0, 1000);
    }

    [Fact]
    public void A_single_statement_that_makes_long_texts_without_end_is_stopped()
    {
        var before = GC.GetTotalAllocatedBytes();
        Open($"<p>Paint</p><script>const all = [{string.Join(",", Enumerable.Repeat("'a'.repeat(1e8)", 30))}]</script>");
        SpinUntil(() => Shown.StartsWith("Paint"));
        // Each text has 200 MB.
        Assert.InRange(GC.GetTotalAllocatedBytes() - before, 0, 3L << 30);
    }

    [Fact]
    public void A_closed_page_ends_in_the_middle_of_a_long_statement_and_gives_its_memory_back()
    {
        var memory = GC.GetTotalMemory(forceFullCollection: true);
        var closed = OpenAndClose();
        SpinUntil(() => !closed.TryGetTarget(out _));
        // The searched text alone takes 40 MB at two bytes a letter, so a page that kept it would
        // exceed the 20 MB allowed here.
        Assert.True(GC.GetTotalMemory(forceFullCollection: false) < memory + (20 << 20));

        // Without inlining, the page's local variable is gone when this method returns and can't
        // keep the page alive in the caller.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference<WebPage> OpenAndClose()
        {
            // The search compares millions of letters at each of millions of places.
            var opened = new WebPage(new Uri("http://localhost:1/")) { Messaged = messages.Add };
            opened.Open("""
                <script>
                const all = 'a'.repeat(2e7), sought = 'a'.repeat(4e6) + 'b' + 'a'.repeat(4e6)
                game.send('begun')
                all.indexOf(sought)
                </script>
                """);
            // The message is sent right before the search, so the page is closed while the long
            // statement is due or running.
            SpinUntil(() => messages.Count > 0);
            opened.Close();
            return new WeakReference<WebPage>(opened);
        }
    }

    [Theory]
    [InlineData("typeof fetch + typeof XMLHttpRequest + typeof require + typeof System + typeof importNamespace")]
    [InlineData("typeof game.send.GetType + typeof document.GetType + typeof document.Context + typeof document.cookie.Length")]
    [InlineData("(() => { try { new Worker('x.js') } catch { } })()")]
    public void Scripts_find_no_way_out_of_their_page(string what)
    {
        Open($"<script>document.write('<p>got ' + ({what}))</script>");
        SpinUntil(() => Shown.Length > 0);
        // A missing name gives the word "undefined". With those words taken out, "got" alone must
        // remain.
        Assert.Equal("got", Shown.Replace("undefined", "").Trim());
    }

    [Fact]
    public void Pages_get_no_files_of_this_device()
    {
        var secret = DataFolder.File("secret.js");
        File.WriteAllText(secret, "document.write('<p>secret')");
        var address = new Uri(secret).AbsoluteUri;
        // The refused import writes a word of its own, which tells the test that the scripts have
        // had their turn.
        Open($"""
            <script src="{address}"></script><iframe src="{address}"></iframe><img src="{address}">
            <script>import('{address}').catch(() => document.body.append('refused'))</script>
            """);
        SpinUntil(() => Shown.Contains("refused"));
        Assert.DoesNotContain("secret", Shown);
        Picture? picture = null;
        // Tells an answer without a picture from an answer that hasn't come yet, as the picture is
        // null in both cases.
        var isTold = false;
        page!.LoadPicture(address, loaded => (picture, isTold) = (loaded, true));
        SpinUntil(() => isTold);
        Assert.Null(picture);
    }

    // A reader that looks for the missing end of each element anew would take very long.
    [Theory]
    [InlineData("<!--")]
    [InlineData("<script ")]
    [InlineData("<style>")]
    [InlineData("<a href=")]
    [InlineData("<b>")]
    [InlineData("<table>")]
    public void Pages_with_many_unclosed_elements_are_shown(string part)
    {
        Open("<p>Paint</p>" + string.Concat(Enumerable.Repeat(part, 60_000)));
        // SpinUntil gives up after two minutes, which limits the time for 60,000 parts. The exact
        // comparison also shows that none of them turns up as text.
        SpinUntil(() => Shown == "Paint");
    }

    [Fact]
    public void A_page_that_cannot_be_loaded_says_why()
    {
        var error = "";
        page = new WebPage(new Uri("http://127.0.0.1:1/")) { Failed = reason => error = reason };
        // No text is passed, so the page has to fetch its address, and the failure is reported
        // through the callback.
        page.Open();
        SpinUntil(() => error.Length > 0);
        Assert.StartsWith("http://127.0.0.1:1/ can't be shown: ", error);
    }

    /// <summary>
    /// The address serves as the base for relative links. The flag isLoaded starts as false for
    /// each test and isn't set back, so the wait works for one page per test.
    /// </summary>
    private void Open(string html)
    {
        page = new WebPage(new Uri("http://localhost:1/news/index.html"))
        {
            Changed = blocks => shown = blocks,
            Loaded = () => isLoaded = true,
            Messaged = messages.Add,
            Followed = followed.Add,
        };
        page.Open(html);
        SpinUntil(() => isLoaded);
    }
}
