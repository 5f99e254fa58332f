using QuarletSDK.EnumParameters;
using QuarletSDK.ParameterSystem;

namespace Game.Tests.Core;

public sealed class ParameterTests
{
    [Fact]
    public void Writing_an_equal_value_still_tells_everybody()
    {
        var parameter = new IntParameter(3);
        var calls = new List<string>();
        parameter.ValueChanged += value => calls.Add($"value {value}");
        parameter.Changed += () => calls.Add("changed");

        parameter.Value = 3;

        Assert.Equal(["changed", "value 3"], calls);
    }

    [Theory]
    [InlineData("7", 7)]
    [InlineData("2.5", 2)]
    [InlineData("3.5", 4)]
    [InlineData("-2.5", -2)]
    [InlineData("1.0e2", 100)]
    [InlineData("1e2", 100)]
    [InlineData("", 9)]
    public void Integers_read_what_older_versions_stored(string text, int expected)
    {
        var parameter = new IntParameter(9);

        parameter.SetFromString(text);

        Assert.Equal(expected, parameter.Value);
    }

    public static TheoryData<IParameter, string> WrongTexts => new()
    {
        { new IntParameter(), "1,5" },
        { new IntParameter(), "coins" },
        { new DoubleParameter(), "much" },
        { new DoubleParameter(), "NaN" },
        { new FloatParameter(), "1e99" },
        { new BoolParameter(), "1" },
        { new ScreenTypeParameter(), "Garage" },
    };

    [Theory]
    [MemberData(nameof(WrongTexts))]
    public void Text_of_another_type_is_an_error_and_keeps_the_value(IParameter parameter, string text)
    {
        var before = parameter.GetAsString();

        Assert.Throws<FormatException>(() => parameter.SetFromString(text));
        Assert.Equal(before, parameter.GetAsString());
    }
}
