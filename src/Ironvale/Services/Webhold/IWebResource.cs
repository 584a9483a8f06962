namespace Ironvale.Services.Webhold;

/// <summary>Answers the requests for some addresses. Called on worker threads, also on several at the same time.</summary>
public interface IWebResource
{
    void HandleRequest(HttpRequest request, HttpResponse response);
}
