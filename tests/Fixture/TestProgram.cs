using System.Diagnostics;
using Xunit.Runner.InProc.SystemConsole;

namespace Varno.Tests;

/// <summary>
/// The program of every project of tests. "--queue FOLDER LOGS" makes it work through a folder of jobs until none is left: several processes share one, so that all have work to the end,
/// and only the first job of each finds a cold program. A job is a file with a name, settings for this job alone (NAME=VALUE), and options.
/// </summary>
internal static class TestProgram
{
    private const string Queue = "--queue", Taken = ".taken";
    /// <summary>./test ends whatever hangs for forty minutes. Where few cores take longer than that for all jobs, the next process goes on with them.</summary>
    private static readonly TimeSpan Enough = TimeSpan.FromMinutes(10);

    private static async Task<int> Main(string[] args)
    {
        if (args is not [Queue, var folder, var logs]) return await ConsoleRunner.Run(args);
        for (var worked = Stopwatch.StartNew(); Take(folder) is { } job;)
        {
            string[] words = (await File.ReadAllTextAsync(job)).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            string[][] settings = [.. words[1..].TakeWhile(word => word.Contains('=')).Select(word => word.Split('='))];
            await using var log = new StreamWriter(Path.Combine(logs, "log." + words[0])) { AutoFlush = true };
            foreach (string[] setting in settings) Environment.SetEnvironmentVariable(setting[0], setting[1]);
            using var runner = new ConsoleRunner([.. words[(1 + settings.Length)..], "-parallelMode", "none", "-noLogo", "-noColor"]);
            await log.WriteLineAsync($"exit {await runner.EntryPoint(TextReader.Null, log)}");
            foreach (string[] setting in settings) Environment.SetEnvironmentVariable(setting[0], null);
            if (worked.Elapsed > Enough) break;
        }
        return 0;
    }

    /// <summary>The next job that no other process has taken, or null.</summary>
    private static string? Take(string folder)
    {
        foreach (string job in Directory.EnumerateFiles(folder).Where(file => !file.EndsWith(Taken, StringComparison.Ordinal)).Order(StringComparer.Ordinal))
            try
            {
                File.Move(job, job + Taken);
                return job + Taken;
            }
            catch (IOException) { }
        return null;
    }
}
