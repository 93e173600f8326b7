/*
 * Checks the key mixing and the conversions between dates and Unix seconds in TemUtility.
 */
namespace Varno.Shared.Tests;

public class TemUtilityTests
{
    [Fact]
    public void Mixing_repeats_the_key_and_undoes_itself()
    {
        Assert.Equal([0x40, 0x43, 0x42], TemUtility.EncryptDecryptByte([1, 2, 3], "A"));
        byte[] bytes = [1, 2, 3, 4, 5];
        // The mixing changes the caller's own array and returns it. The key runs A, B, A, B, A, so
        // the last byte is 5 XOR 0x41 = 0x44.
        Assert.Same(bytes, TemUtility.EncryptDecryptByte(bytes, "AB"));
        Assert.Equal([0x40, 0x40, 0x42, 0x46, 0x44], bytes);
        Assert.Equal([1, 2, 3, 4, 5], TemUtility.EncryptDecryptByte(bytes, "AB"));
        Assert.ThrowsAny<ArgumentException>(() => TemUtility.EncryptDecryptByte(bytes, ""));
    }

    [Fact]
    public void Seconds_are_rounded_and_ignore_the_zone()
    {
        DateTime epoch = DateTime.UnixEpoch;
        // Halves go to the even second: 0.5 gives 0 and 1.5 gives 2.
        Assert.Equal([0, 2, -1], new[] { 0.5, 1.5, -1.2 }.Select(s => TemUtility.DateToUnixTime(epoch.AddSeconds(s))));
        // The clock time is taken as it stands: 8 hours are 28,800 seconds on any machine,
        // although the date is marked local.
        Assert.Equal(28800, TemUtility.DateToUnixTime(new DateTime(1970, 1, 1, 8, 0, 0, DateTimeKind.Local)));
        Assert.Equal((new DateTime(1970, 1, 2), DateTimeKind.Utc), (TemUtility.UnixTimeToDate(86400), TemUtility.UnixTimeToDate(0).Kind));
    }
}
