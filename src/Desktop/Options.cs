namespace Varno.Desktop;

/// <summary>What the command line asks for.</summary>
internal sealed class Options
{
    /// <summary>Whoever gives the game away puts them beside the program.</summary>
    public string Assets = AppContext.BaseDirectory;
    public string Profile = "", Tour = "", Shots = ".build/shots", Show = "", Server = "", Scene = "", Language = "";
    /// <summary>The tours, divided by commas, are played in each of them.</summary>
    public string[] Languages = [];
    /// <summary>Only tours in these save pictures; none stands for all.</summary>
    public string[] Pictured = [];
    /// <summary>It has no window and goes frame by frame, as its input says.</summary>
    public bool IsLed;
    /// <summary>Other machines in the network may play at this program's servers.</summary>
    public bool MayVisit;
    /// <summary>Without one the window is as the player left it.</summary>
    public bool HasSize;
    public int Width = 1280, Height = 720;
    public string? Fault;

    private const string Usage = "usage: play [--tour FILE] [--shots DIR] [--profile DIR] [--size WxH] [--lan yes] [--server URL] [--scene NAME] [--show FILE] [--language CODE] [--languages CODE,CODE] [--pictured CODE,CODE]";

    public static Options Read(string[] args)
    {
        var o = new Options();
        for (int i = 0; i < args.Length && o.Fault is null; i += 2)
        {
            string value = i + 1 < args.Length ? args[i + 1] : "";
            if (value.Length == 0) o.Fault = $"{args[i]} needs a value\n{Usage}";
            switch (args[i])
            {
                case "--assets": o.Assets = value; break;
                case "--profile": o.Profile = value; break;
                case "--tour":
                    o.Tour = value;
                    if (Array.Find(value.Split(','), static tour => tour is not ("" or "-") && !File.Exists(tour)) is { } lost) o.Fault = $"--tour {value}: there is no file {lost}";
                    break;
                case "--shots": o.Shots = value; break;
                case "--show": o.Show = value; break;
                case "--server":
                    o.Server = value;
                    if (!Uri.TryCreate(value, UriKind.Absolute, out Uri? address) || address is not { Scheme: "http" or "https", AbsolutePath.Length: > 1 }) o.Fault = $"--server {value}: an address is http://192.168.1.2:20000/cdn, for example";
                    break;
                case "--lan":
                    o.MayVisit = value == "yes";
                    if (value is not ("yes" or "no")) o.Fault = $"--lan {value}: it is yes or no";
                    break;
                case "--scene": o.Scene = value; break;
                case "--led": o.IsLed = value == "yes"; break;
                case "--language":
                    o.Language = value;
                    if (TourTexts.Language(value) is null) o.Fault = $"--language {value}: there is no such language; German is de, for example";
                    break;
                case "--languages":
                    o.Languages = value.Split(',');
                    if (Array.Find(o.Languages, code => TourTexts.Language(code) is null) is { } unknown) o.Fault = $"--languages {value}: there is no language \"{unknown}\"";
                    break;
                case "--pictured": o.Pictured = value.Split(','); break;
                case "--size":
                    o.HasSize = true;
                    string[] size = value.Split('x');
                    if (size.Length != 2 || !int.TryParse(size[0], out o.Width) || !int.TryParse(size[1], out o.Height) || o.Width < 320 || o.Height < 200)
                        o.Fault = $"--size {value}: a size is 1280x720, for example";
                    break;
                default: o.Fault = $"unknown option {args[i]}\n{Usage}"; break;
            }
        }
        if (o.MayVisit && o.Server.Length > 0) o.Fault ??= "--lan yes: whoever plays at somebody else's server has none of his own";
        if (o.Tour.Contains(',') && o.Languages.Length == 0) o.Fault ??= $"--tour {o.Tour}: several tours need --languages, for example --languages en";
        return o;
    }
}
