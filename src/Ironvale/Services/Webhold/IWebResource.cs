namespace Ironvale.Services.Webhold;

/// <summary>Answers requests for some paths. It is called on worker threads, several at a time.</summary>
public interface IWebResource
{
    void HandleRequest(HttpRequest request, HttpResponse response);
}
