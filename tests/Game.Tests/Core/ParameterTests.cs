/*
 * Checks how typed parameters tell of changes, read stored text and go back to their defaults, and
 * how GameParameters creates them from its entries. Text is read in one of two ways: integers
 * accept several older notations, while text that doesn't fit the type throws and leaves the value
 * as it was.
 */
using QuarletSDK.EnumParameters;
using QuarletSDK.ListParameters;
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

        // Changed comes before ValueChanged, although it was subscribed later.
        Assert.Equal(["changed", "value 3"], calls);
    }

    /// <summary>
    /// Halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4 and -2.5 gives -2. Empty text is
    /// no error here and leaves the default of 9.
    /// </summary>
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

    /// <summary>
    /// 1e99 is a number but exceeds the range of a float, and 999 is a number but no ScreenType.
    /// Inside a list 2.5 is not rounded, and empty text is an error for a list though not for an
    /// integer.
    /// </summary>
    public static TheoryData<IParameter, string> WrongTexts => new()
    {
        { new IntParameter(), "1,5" },
        { new IntParameter(), "coins" },
        { new DoubleParameter(), "much" },
        { new DoubleParameter(), "NaN" },
        { new FloatParameter(), "1e99" },
        { new BoolParameter(), "1" },
        { new ScreenTypeParameter(), "Garage" },
        { new ScreenTypeParameter(), "999" },
        { new IntListParameter([1]), "[1,2.5]" },
        { new StringListParameter(["a"]), "[null]" },
        { new StringListParameter(["a"]), "" },
    };

    [Theory]
    [MemberData(nameof(WrongTexts))]
    public void Text_of_another_type_is_an_error_and_keeps_the_value(IParameter parameter, string text)
    {
        var before = parameter.GetAsString();

        Assert.Throws<FormatException>(() => parameter.SetFromString(text));
        Assert.Equal(before, parameter.GetAsString());
    }

    [Fact]
    public void A_list_that_changes_leaves_its_default_alone()
    {
        var parameter = new IntListParameter([1, 2]);
        parameter.Value.Add(3);
        Assert.Equal("[1,2,3]", parameter.GetAsString());

        // The 4 is added after a reset to find out whether the reset handed out the default list
        // itself. If it had, the second reset would give [1,2,4].
        parameter.ResetToDefault();
        parameter.Value.Add(4);
        parameter.ResetToDefault();

        Assert.Equal([1, 2], parameter.Value);
    }

    [Fact]
    public void Of_two_parameters_with_one_name_the_first_counts_and_somebody_hears_of_it()
    {
        using var log = new LogLines("lists 'meters' more than once");
        var twice = new GameParameters
        {
            Parameters =
            [
                new("meters", ParameterValueType.Int, ParameterSaving.Never, "7"),
                new("lanes", ParameterValueType.IntList, ParameterSaving.Never, "[3,4]"),
                new("meters", ParameterValueType.String, ParameterSaving.Always, "far"),
            ],
        };

        // The later "meters" is dropped with its type and its text, and the order of the rest
        // stays.
        Assert.Equal(["7", "[3,4]"], twice.Create().Select(static asset => asset.GetAsString()));
        Assert.Single(log.All);
    }
}
