namespace Varno.Engine.Tests;

/// <summary>Tries the guard of static fields itself.</summary>
public sealed class StaticStateTests
{
    private static class Sample
    {
        private static readonly List<int> Kept = [], Emptied = [];
        private static int _kept, _emptied;

        static Sample() => Statics.OnReset(() =>
        {
            Emptied.Clear();
            _emptied = 0;
            if (_kept != Kept.Count) Log.Warn("they rise together");
        });

        public static void Change()
        {
            Kept.Add(++_kept);
            Emptied.Add(++_emptied);
        }
    }

    [Fact]
    public void A_field_that_a_clearing_merely_reads_stays_as_it_was()
    {
        Sample.Change();
        Assert.Equal(["Sample.Kept", "Sample._kept"], StaticState.Missed(typeof(Sample).Assembly).Where(field => field.StartsWith("Sample.", StringComparison.Ordinal)).Order(StringComparer.Ordinal));
    }
}
