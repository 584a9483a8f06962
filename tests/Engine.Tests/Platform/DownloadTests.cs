/*
 * Checks Download against a tiny server on this machine and against an address that gives no
 * answer. The first test plays the server itself: it starts a routine that waits for the download,
 * accepts the connection, answers by hand and then waits for the routine to end.
 */
using System.Net;
using System.Net.Sockets;

namespace Ironvale.Engine.Tests.Platform;

public class DownloadTests : World
{
    [Fact]
    public async Task An_answer_arrives_on_the_main_thread_and_ends_a_routines_wait()
    {
        // Port 0 lets the system pick a free port, which LocalEndpoint tells once the server has
        // started.
        var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var address = $"http://{server.LocalEndpoint}/feed";
        var download = default(Download);
        var asked = "";
        var owner = new SceneObject("owner").Add<Owner>();
        var thread = 0;
        var routine = owner.StartRoutine(Ask());
        using (var client = await server.AcceptTcpClientAsync())
        {
            var buffer = new byte[4096];
            asked = System.Text.Encoding.ASCII.GetString(buffer, 0, await client.GetStream().ReadAsync(buffer));
            // Content-Length matches the 4 bytes of "news", so the answer is complete while the
            // connection is still open.
            await client.GetStream().WriteAsync("HTTP/1.1 200 OK\r\nETag: \"a\"\r\nContent-Length: 4\r\n\r\nnews"u8.ToArray());
            SpinUntil(() => !routine.IsRunning);
        }
        server.Stop();
        Assert.Contains("If-None-Match: \"old\"", asked);
        Assert.Equal((true, "news", "\"a\"", ""), (download!.Succeeded, download.Text, download.ETag, download.Error));
        Assert.Equal(Environment.CurrentManagedThreadId, thread);

        IEnumerator<Wait?> Ask()
        {
            yield return download = Download.Start(
                address, _ => thread = Environment.CurrentManagedThreadId, ("If-None-Match", "\"old\""));
        }
    }

    [Fact]
    public void Without_an_answer_the_request_ends_with_the_reason_and_a_cancelled_one_tells_nothing()
    {
        var told = 0;
        // If the cancelled request called back, it would add 10; a result of exactly 1 shows that
        // only the second one did, and once.
        Download.Start("http://127.0.0.1:1/", _ => told += 10).Cancel();
        var download = Download.Start("http://127.0.0.1:1/", _ => told++);
        SpinUntil(() => download.IsDone);
        Assert.Equal((0, false, 1), (download.Status, download.Succeeded, told));
        Assert.StartsWith("http://127.0.0.1:1/ can't be read: ", download.Error);
    }

    private sealed class Owner : Component;
}
