/*
 * Turns each request to the master server into a task. Ask queues a Question on the main thread,
 * SendNext takes it up once no other is under way, and Receive gathers the answer, completes the
 * task and starts the next. Present uses AskNow to pass the queue, which stands still until the
 * device is confirmed and m_isConnected is true.
 */
using System.Text.Json;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Players;

// Requests are sent one after the other. Long ones, and long answers, travel in parts, because the master server reads only short
// messages.
public sealed partial class MasterLink
{
    private const int SecondsToWait = 20;

    private readonly Queue<Question> m_waiting = [];
    private Question? m_asked;
    /// <summary>
    /// Set by Present once the key is agreed, and null again after OnLost; SendQuestion and Receive
    /// rely on it.
    /// </summary>
    private SecretLine? m_line;

    internal override Task<T> Ask<T>(PlayersRequest<T> request)
    {
        var question = new Question(request);
        GameLoop.Post(() =>
        {
            // While the link isn't connected, requests wait for the end of the present attempt.
            Open();
            m_waiting.Enqueue(question);
            SendNext();
        });
        return question.Read<T>();
    }

    private Task<T> AskNow<T>(PlayersRequest<T> request)
    {
        var question = new Question(request);
        SendQuestion(question);
        return question.Read<T>();
    }

    private void SendNext()
    {
        if (m_asked is null && m_isConnected && m_waiting.TryDequeue(out var next))
            SendQuestion(next);
    }

    private void SendQuestion(Question question)
    {
        m_asked = question;
        // The text is encrypted as a whole and then split. Of three parts, two go without a
        // callback, and only the last one waits for the answer.
        var parts = Parts.Split(m_line!.Close(question.Text), Parts.LongestToMaster);
        foreach (var part in parts[..^1])
            m_socket.SendMessage(PlayersOpCodes.Request, part);
        Send(question, parts[^1]);
    }

    /// <summary>
    /// The time limit holds for each message, so an answer in three parts may take up to 60
    /// seconds.
    /// </summary>
    private void Send(Question question, byte[] part) =>
        m_socket.SendMessage(PlayersOpCodes.Request, part, (status, answer) => Receive(question, status, answer), SecondsToWait);

    private void Receive(Question question, ResponseStatus status, IIncommingMessage answer)
    {
        // After FailAll, a late answer or timeout must not touch a newer question.
        if (question != m_asked)
            return;
        if (status != ResponseStatus.Success)
        {
            // Without the answer, nobody knows what has arrived. The next connection begins anew.
            Log.Warning($"The players' service doesn't answer: {status}.");
            // Losing the connection leads to OnLost, whose FailAll ends this question and those
            // still waiting.
            m_socket.Disconnect();
            return;
        }
        if (question.Answer.Add(answer.AsBytes()))
        {
            m_asked = null;
            question.Finish(m_line!.Open(question.Answer.Take()));
            SendNext();
        }
        else
            Send(question, Parts.Next);
    }

    private void FailAll()
    {
        m_asked?.Fail();
        m_asked = null;
        while (m_waiting.TryDequeue(out var question))
            question.Fail();
    }

    /// <summary>A request that waits for its answer.</summary>
    private sealed class Question(PlayersRequest request)
    {
        /// <summary>
        /// Keeps awaiting callers from running inside Finish or Fail, and so ahead of SendNext.
        /// </summary>
        private readonly TaskCompletionSource<string> m_answer = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public string Text { get; } = request.Write();

        public Parts Answer { get; } = new();

        public void Fail() => m_answer.TrySetException(
            new CloudException(CloudError.NotReachable, "The master server can't be reached at present."));

        public void Finish(string answer)
        {
            if (Refusal.Read(answer) is { } refusal)
                m_answer.TrySetException(refusal);
            else
                m_answer.TrySetResult(answer);
        }

        public async Task<T> Read<T>() => JsonSerializer.Deserialize<T>(await m_answer.Task.ConfigureAwait(false))!;
    }
}
