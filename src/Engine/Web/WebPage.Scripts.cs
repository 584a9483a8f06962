/*
 * Configures the browser behind a page and limits what its scripts can use. `Load` opens the
 * document with `Configure`, through which AngleSharp gets `MakeEngine` to create a window's
 * script engine. A script's `game.send` reaches `Send`, which posts the text to the main thread
 * for `Messaged`.
 */
using AngleSharp;
using AngleSharp.Browser;
using AngleSharp.Browser.Dom;
using AngleSharp.Dom;
using AngleSharp.Io;
using AngleSharp.Js;
using Jint;
using Jint.Native;
using Jint.Runtime.Interop;

namespace Ironvale.Engine.Web;

public sealed partial class WebPage
{
    private const int LongestMessage = 1000;
    private const int DeepestCall = 1000;
    private const int LongestArray = 1_000_000;

    private static readonly TimeSpan LongestSearch = TimeSpan.FromSeconds(1);

    /// <summary>
    /// Shared by the page's thread and its engines, so that `Close` can stop a running script
    /// through it.
    /// </summary>
    private readonly ScriptBudget budget = new();

    // Without a loader of documents, a page can open neither frames nor workers.
    private IConfiguration Configure() => Configuration.Default
        .WithCss()
        .WithJs()
        .WithEventLoop(thread)
        .With(resources)
        .With<IResourceLoader>(static context => new PageLoader(context))
        .With(new PageNavigator())
        .WithOnly<INavigationHandler>(new PageLinks(link => Tell(() => Followed?.Invoke(link))))
        .With((EngineCreator)MakeEngine);

    private Jint.Engine MakeEngine(IWindow window, Options options)
    {
        options.Constraint(budget);
        options.LimitRecursion(DeepestCall);
        options.MaxArraySize(LongestArray);
        // A search runs within a single statement, between the budget's checks, so it needs its
        // own limit.
        options.RegexTimeoutInterval(LongestSearch);
        var engine = new Jint.Engine(options);
        var game = new JsObject(engine);
        game.Set("send", new ClrFunction(engine, "send", (_, arguments) =>
        {
            // Without arguments an empty text is sent; arguments after the first are ignored.
            Send(arguments.Length > 0 ? arguments[0].ToString() : "");
            return JsValue.Undefined;
        }));
        engine.SetValue("game", game);
        return engine;
    }

    // A page that sends faster than the game listens loses the newest messages.
    private void Send(string message)
    {
        if (message.Length > LongestMessage || Interlocked.Increment(ref waitingMessages) > MostWaitingMessages)
            return;
        GameLoop.Post(() =>
        {
            Interlocked.Decrement(ref waitingMessages);
            // Checked only here, because the page may be closed after the message was posted.
            if (!isClosed)
                Messaged?.Invoke(message);
        });
    }
}
