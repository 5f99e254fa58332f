using BrenvicV3;
using QuarletSDK.ParameterSystem;

namespace Game.Services;

/// <summary>Reports what players pay in diamonds, and for what.</summary>
public sealed class PurchaseReports(
    [Inject("transactionProductName")] GenericParameter<string> product,
    [Inject("transactionScreen")] GenericParameter<string> screen,
    [Inject("transactionCurrency")] GenericParameter<string> currency,
    [Inject("transactionSpent")] GenericParameter<float> spent)
{
    /// <param name="soldOn">The screen where it was for sale, as the analytics name it.</param>
    public void Report(string boughtProduct, string soldOn, double diamonds)
    {
        (product.Value, screen.Value, currency.Value, spent.Value) = (boughtProduct, soldOn, "gold", (float)diamonds);
        BrenvicAPI.TrackEvent("transComp");
    }
}
