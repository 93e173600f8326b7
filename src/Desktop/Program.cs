namespace Varno.Desktop;

/// <summary>The program: command line, window and local server.</summary>
internal static class Program
{
    private static int Main(string[] args)
    {
        var options = Options.Read(args);
        if (options.Fault is { } fault)
        {
            Console.Error.WriteLine(fault);
            return 2;
        }
        try
        {
            EngineHost.Start(new EngineOptions
            {
                Window = true, Width = options.Width, Height = options.Height, Profile = options.Profile, Assets = options.Assets,
                FrameTime = options.Tour.Length > 0 || options.Show.Length > 0 ? 1 / 60f : 0,
            });
        }
        catch (InvalidOperationException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
        if (options.Show.Length > 0)
        {
            Theme.ReadFolder("assets/ui/theme");
            TextAssets.ReadFolder("assets");
            return Showroom.Run(options.Show, options.Shots);
        }
        EngineHost.Run();
        return 0;
    }
}
