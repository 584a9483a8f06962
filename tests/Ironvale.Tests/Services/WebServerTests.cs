/*
 * Starts the embedded web server with a file handler and an upload page, and sends it requests
 * over real local connections. The constructor writes the files, builds the scene object and steps
 * the game loop, after which the tests take the port from web.server. Raw sockets serve where the
 * exact bytes matter, and HttpClient where time limits and headers do. Dispose stops the server
 * before it deletes the folder that is being served.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Ironvale.Services.Webhold;

namespace Ironvale.Tests.Services;

public sealed class WebServerTests : GameTest
{
    private readonly EmbeddedWebServerComponent web;
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public WebServerTests()
    {
        Directory.CreateDirectory(Path.Combine(folder, "shown"));
        File.WriteAllText(Path.Combine(folder, "shown", "page.html"), "<p>Grüße</p>");
        // Lies beside the served folder "shown". The file exists, so a 404 for it means that the
        // path was refused and not that nothing was there.
        File.WriteAllText(Path.Combine(folder, "secret.txt"), "secret");
        var place = new SceneObject("WebServer");
        // With port 0 the system picks a free port, so the tests have to ask the running server
        // for its number.
        web = place.Add(new EmbeddedWebServerComponent { port = 0, logRequests = false });
        // The data path is given relative to the program's folder. From /app/bin to /tmp/x it
        // becomes "/../../tmp/x/shown/".
        place.Add(new FileSystemHandlerComponent
        {
            HTTPPath = "/files/",
            dataPath = "/" + Path.GetRelativePath(AppContext.BaseDirectory, folder) + "/shown/",
        });
        place.Add(new FileUpload { path = "/upload", html = "Send me something." });
        GameLoop.Step(0.1);
        GameLoop.Step(0.1);
    }

    public override void Dispose()
    {
        web.server?.Stop();
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    /// <summary>
    /// An empty status stands for a connection that is closed without an answer. Three rows try to
    /// leave the served folder: with "..", with the same dots and slash percent-encoded, and with
    /// an absolute path after a double slash.
    /// </summary>
    [Theory]
    [InlineData("GET /files/page.html HTTP/1.1\r\n\r\n", "200", "<p>Grüße</p>")]
    [InlineData("POST /upload HTTP/1.1\r\nContent-Length: 3\r\n\r\nabc", "200", "Send me something.")]
    [InlineData("GET /upload/more HTTP/1.1\r\n\r\n", "404", "/upload/more not found.")]
    [InlineData("GET /files/../secret.txt HTTP/1.1\r\n\r\n", "404", "not found")]
    [InlineData("GET /files/%2e%2e%2fsecret.txt HTTP/1.1\r\n\r\n", "404", "not found")]
    [InlineData("GET /files//etc/hostname HTTP/1.1\r\n\r\n", "404", "not found")]
    [InlineData("POST /upload HTTP/1.1\r\nContent-Length: 2000000000\r\n\r\n", "", "")]
    [InlineData("nonsense\r\n\r\n", "", "")]
    public async Task The_web_server_answers_known_requests_and_refuses_all_others(string request, string status, string text)
    {
        // The request comes in two packets, which the server has to put together.
        using var client = new TcpClient();
        await client.ConnectAsync(IPAddress.Loopback, web.server!.port);
        var stream = client.GetStream();
        var bytes = Encoding.UTF8.GetBytes(request);
        // Six bytes end inside the first line of each request: "GET /f" comes first and
        // "iles/page.html" follows after the pause.
        await stream.WriteAsync(bytes.AsMemory(0, 6));
        await Task.Delay(20);
        await stream.WriteAsync(bytes.AsMemory(6));
        using var reader = new StreamReader(stream);
        var answer = "";
        try
        {
            // Returns when the server closes the connection, so a server that kept it open would
            // hang the test here.
            answer = await reader.ReadToEndAsync();
        }
        catch (IOException)
        {
            // The server has closed the connection without reading the whole request.
        }
        // Every text starts with "", so this line proves nothing for an empty status. The next one
        // does: the answer has to be empty exactly when no status is expected.
        Assert.StartsWith(status.Length == 0 ? "" : $"HTTP/1.1 {status} ", answer);
        Assert.Equal(status.Length == 0, answer.Length == 0);
        Assert.Contains(text, answer);
    }

    [Fact]
    public async Task Slow_visitors_keep_nobody_from_the_page()
    {
        var port = web.server!.port;
        // These 200 connections stay open with an unfinished request until the page has been
        // fetched.
        var slow = Enumerable.Range(0, 200).Select(_ => new TcpClient("127.0.0.1", port)).ToList();
        slow.ForEach(static one => one.GetStream().Write("GET "u8));
        // The server gives slow visitors ten seconds.
        using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(4) };
        // The client gives up after four seconds. A server that waited for the slow visitors first
        // would be too late.
        Assert.Equal("<p>Grüße</p>", await client.GetStringAsync($"http://127.0.0.1:{port}/files/page.html"));
        slow.ForEach(static one => one.Dispose());
    }

    [Fact]
    public async Task The_web_server_does_not_send_a_file_again_that_the_visitor_has()
    {
        using var client = new HttpClient { BaseAddress = new Uri($"http://127.0.0.1:{web.server!.port}") };
        using var first = await client.GetAsync("/files/page.html");
        // Sent with both later requests. The second finds the file unchanged and gets 304 without
        // a body, while the third comes after the file was rewritten and gets the new text.
        client.DefaultRequestHeaders.IfNoneMatch.Add(first.Headers.ETag!);
        using var second = await client.GetAsync("/files/page.html");
        File.WriteAllText(Path.Combine(folder, "shown", "page.html"), "Another one.");
        using var third = await client.GetAsync("/files/page.html");
        Assert.Equal(MediaTypeHeaderValue.Parse("text/html"), first.Content.Headers.ContentType);
        Assert.Equal((HttpStatusCode.NotModified, ""), (second.StatusCode, await second.Content.ReadAsStringAsync()));
        Assert.Equal("Another one.", await third.Content.ReadAsStringAsync());
    }
}
