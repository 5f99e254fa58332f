/*
 * Pins the helpers that turn names in code into words and back, numbers into Roman ones, and
 * rewards and chests into the names that players read. The cases include null and values outside
 * the enums, which must give a text and not an exception.
 */
using Game.Core;
using Game.UI;

namespace Game.Tests.UI;

public sealed class WordsTests
{
    /// <summary>
    /// A run of capitals is not split, so "FPSLimit" stays one word.
    /// </summary>
    [Theory]
    [InlineData("ChestRare", "CHEST RARE")]
    [InlineData("UseItemActions", "USE ITEM ACTIONS")]
    [InlineData("FPSLimit", "FPSLIMIT")]
    [InlineData(null, "")]
    public void A_name_in_code_becomes_words(string? name, string words) => Assert.Equal(words, EnumWords.ToWords(name));

    [Theory]
    [InlineData("Hello world", "helloWorld")]
    [InlineData("MAX  speed!", "maxSpeed")]
    [InlineData("!!!", "")]
    [InlineData(null, "")]
    public void Words_become_a_name_in_code(string? words, string name) => Assert.Equal(name, EnumWords.ToCamelIdentifier(words));

    /// <summary>
    /// Outside 1 to 3999 the number is written in plain digits.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(3999, "MMMCMXCIX")]
    [InlineData(4000, "4000")]
    public void Only_numbers_that_Romans_had_are_written_as_theirs(int number, string text) => Assert.Equal(text, UiUtility.ToRoman(number));

    /// <summary>
    /// A reward without a name of its own falls back to its enum text, which for an undefined value
    /// is the number.
    /// </summary>
    [Theory]
    [InlineData(RewardType.Money, "Cash")]
    [InlineData(RewardType.ChestRare, "Rare Chest")]
    [InlineData(RewardType.ChestMythic, "Mythic Chest")]
    [InlineData(RewardType.X2Timer, "X2Timer")]
    [InlineData((RewardType)1000, "1000")]
    public void Every_reward_has_a_name(RewardType reward, string name) => Assert.Equal(name, reward.RewardDisplayName());

    [Theory]
    [InlineData(SpinnerChestType.MYTHICAL, true, "Mythical")]
    [InlineData(SpinnerChestType.EPIC, false, "epic")]
    [InlineData((SpinnerChestType)6, true, "Unknown")]
    public void Every_chest_has_a_rarity(SpinnerChestType chest, bool capitalized, string name) =>
        Assert.Equal(name, chest.ChestRarityName(capitalized));
}
