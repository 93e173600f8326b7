/*
 * Checks that CodeAhead.Compile readies a type's code, so that its first call compiles nothing
 * more. The first test counts the methods compiled during a call, once for a prepared class and
 * once for an unprepared one. The second makes sure that generic code without a natural end
 * doesn't keep Compile busy forever.
 */
using System.Runtime;
using System.Runtime.CompilerServices;

namespace Varno.Engine.Tests;

public class CodeAheadTests
{
    /// <summary>./test compiles everything else before it begins.</summary>
    private const MethodImplOptions InTime = MethodImplOptions.AggressiveOptimization;

    private interface ICaller { int Call(); }
    /// <summary>
    /// Two value types, because generic code is compiled separately for each; with a shared one,
    /// preparing Prepared would also ready Other.
    /// </summary>
    private struct Place;
    private struct Way;

    private sealed class Prepared : ICaller
    {
        int ICaller.Call() => Count(default(Place));
    }

    private sealed class Other : ICaller
    {
        int ICaller.Call() => Count(default(Way));
    }

    private struct Wrapped<T> { public T Thing; }

    private static class Endless
    {
        public static int Begin() => Wrap(3, 0);
        /// <summary>
        /// Each body names a further type, Wrapped&lt;Wrapped&lt;int&gt;&gt; and so on, without end
        /// on paper. A real call stops at times 0: 1 + 1 + 1 + 0 = 3.
        /// </summary>
        private static int Wrap<T>(int times, T thing) => times == 0 ? 0 : 1 + Wrap(times - 1, new Wrapped<T> { Thing = thing });
    }

    [MethodImpl(InTime)]
    private static int Count<T>(T thing) => new List<T> { thing, thing }.Select(static one => one).ToArray().Length;

    /// <summary>Also what is called by an interface, and what is made anew for each kind of value.</summary>
    [Fact]
    public void Whatever_was_compiled_ahead_is_there_when_it_is_called()
    {
        new CodeAhead().Compile(typeof(Prepared));
        // Other is the counter-check that the count notices compiling at all. Prepared must be
        // called first, or code compiled for Other could help it.
        Assert.Equal((0, true), (Compiled(new Prepared()), Compiled(new Other()) > 0));
    }

    [Fact]
    public void Code_that_makes_ever_new_kinds_of_values_holds_nobody_up()
    {
        new CodeAhead().Compile(typeof(Endless));
        Assert.Equal(3, Endless.Begin());
    }

    private static long Compiled(ICaller caller)
    {
        // Counts this thread alone, so compiling in the background doesn't disturb the result.
        long before = JitInfo.GetCompiledMethodCount(currentThread: true);
        caller.Call();
        return JitInfo.GetCompiledMethodCount(currentThread: true) - before;
    }
}
