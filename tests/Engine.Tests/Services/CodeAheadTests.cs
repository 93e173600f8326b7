using System.Runtime;
using System.Runtime.CompilerServices;

namespace Varno.Engine.Tests;

public class CodeAheadTests
{
    /// <summary>./test compiles everything else before it begins.</summary>
    private const MethodImplOptions InTime = MethodImplOptions.AggressiveOptimization;

    private interface ICaller { int Call(); }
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

    [MethodImpl(InTime)]
    private static int Count<T>(T thing) => new List<T> { thing, thing }.Select(static one => one).ToArray().Length;

    /// <summary>Also what is called by an interface, and what is made anew for each kind of value.</summary>
    [Fact]
    public void Whatever_was_compiled_ahead_is_there_when_it_is_called()
    {
        new CodeAhead().Compile(typeof(Prepared));
        Assert.Equal((0, true), (Compiled(new Prepared()), Compiled(new Other()) > 0));
    }

    private static long Compiled(ICaller caller)
    {
        long before = JitInfo.GetCompiledMethodCount(currentThread: true);
        caller.Call();
        return JitInfo.GetCompiledMethodCount(currentThread: true) - before;
    }
}
