namespace Varno.Engine;

/// <summary>
/// Reads controllers from text:
/// <code>
/// controller stage_giant
/// state Run      run_loop  when NowStatus=2
/// state Attack1  claw      when NowStatus=4  end set NowStatus=0
/// state dash     dash_start > dash_loop
/// state aim      blend fDirection aim_up aim_mid aim_down
/// layer 1
/// state blink    blink     next eyes  pace fSpeed  does SomeBehaviour
/// </code>
/// </summary>
internal static class ControllerText
{
    public static List<AnimatorController> Read(string file, string text, Action<string> fault)
    {
        var all = new List<AnimatorController>();
        int layer = 0;
        foreach (TextLine line in TextLine.Of(file, text))
            try
            {
                if (line[0] == "controller")
                {
                    all.Add(new() { Name = line[1] });
                    layer = 0;
                }
                else if (all.Count == 0) throw line.Fault("a controller comes first");
                else if (line[0] == "layer") layer = (int)line.Number(1);
                else if (line[0] == "state") all[^1].Add(State(line, layer));
                else throw line.Fault($"\"{line[0]}\" is neither a state nor a layer");
            }
            catch (FormatException e) { fault(e.Message); }
        return all;
    }

    private static ControllerState State(TextLine line, int layer)
    {
        var state = new ControllerState(line[1], layer);
        var clips = new List<string>();
        for (int i = 2; i < line.Count; i++)
            switch (line[i])
            {
                case ">": break;
                case "blend": state.Blend = NameHash.Of(line[++i]); break;
                case "pace": state.Pace = NameHash.Of(line[++i]); break;
                case "next": state.Next = NameHash.Of(line[++i]); break;
                case "when": (state.When, state.WhenValue) = Pair(line, ++i); break;
                case "end":
                    if (line[i + 1] != "set") throw line.Fault("\"end\" goes on with \"set\"");
                    (state.EndSet, state.EndValue) = Pair(line, i += 2);
                    break;
                case "does":
                    string name = line[++i];
                    state.Behaviours.Add(ComponentTypes.Find(name, typeof(StateBehaviour)) ?? throw line.Fault($"there is no behaviour {name}"));
                    break;
                default: clips.Add(line[i]); break;
            }
        if (state.Blend != 0 && clips.Count != 3) throw line.Fault("a blend needs three clips");
        if (state.Blend == 0 && clips.Count > 2) throw line.Fault("a state has one clip, or a start and a loop");
        if (clips.Count > 0) state.Clips = [.. clips];
        return state;
    }

    private static (int, int) Pair(TextLine line, int index)
    {
        string[] pair = line[index].Split('=');
        return pair.Length == 2 && int.TryParse(pair[1], out int value) ? (NameHash.Of(pair[0]), value) : throw line.Fault($"\"{line[index]}\" is no condition like NowStatus=2");
    }
}
