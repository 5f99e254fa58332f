using System.Net;
using System.Net.Sockets;

namespace Tests;

/// <summary>Opens servers that only this machine can reach.</summary>
internal static class Loopback
{
    // Proxies, as companies have them, know nothing of this machine.
    static Loopback() => HttpClient.DefaultProxy = new WebProxy();

    public static HttpListener Listen(out string address)
    {
        while (true)
        {
            using (var free = new TcpListener(IPAddress.Loopback, 0))
            {
                free.Start();
                address = $"http://localhost:{((IPEndPoint)free.LocalEndpoint).Port}/";
            }

            var listener = new HttpListener { Prefixes = { address } };
            try
            {
                listener.Start();
                return listener;
            }
            catch (HttpListenerException)
            {
                // Somebody was faster at that port.
            }
        }
    }
}
