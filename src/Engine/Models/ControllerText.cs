namespace Varno.Engine;

/// <summary>
/// Reads controllers from text:
/// <code>
/// controller stage_giant
/// state Run      run_loop  when NowStatus=2
/// state Attack1  claw      when NowStatus=4  end set NowStatus=0
/// state dash     dash_start > dash_loop
/// state aim      blend fDirection aim_*                        up, mid and down
/// state win      win held                                       with left and right changed for weapons of the right hand
/// layer 1
/// state blink    blink     next eyes  pace fSpeed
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
        List<string> clips = [], then = [], into = clips;
        for (int i = 2; i < line.Count; i++)
            switch (line[i])
            {
                case ">": into = then; break;
                case "blend": state.Blend = NameHash.Of(line[++i]); break;
                case "pace": state.Pace = NameHash.Of(line[++i]); break;
                case "next": state.Next = NameHash.Of(line[++i]); break;
                case "held": state.IsHeld = true; break;
                case "when": (state.When, state.WhenValue) = Pair(line, ++i); break;
                case "end":
                    if (line[i + 1] != "set") throw line.Fault("\"end\" goes on with \"set\"");
                    (state.EndSet, state.EndValue) = Pair(line, i += 2);
                    break;
                default: into.AddRange(Aimed(line[i])); break;
            }
        int count = state.Blend != 0 ? 3 : 1;
        if (clips.Count > 0) state.Clips = [.. clips];
        state.Then = [.. then];
        state.IsHeld |= clips.Concat(then).Any(c => c.Contains("{w}"));
        if (state.Clips.Length != count || then.Count != 0 && then.Count != count)
            throw line.Fault(count == 3 ? "a blend needs three clips" : "a state has one clip, and after \">\" the one that follows");
        return state;
    }

    private static string[] Aimed(string clip) => clip.Contains('*') ? [clip.Replace("*", "up"), clip.Replace("*", "mid"), clip.Replace("*", "down")] : [clip];

    private static (int, int) Pair(TextLine line, int index)
    {
        string[] pair = line[index].Split('=');
        if (pair.Length != 2 || !int.TryParse(pair[1], out int value)) throw line.Fault($"\"{line[index]}\" is no condition like NowStatus=2");
        return (NameHash.Of(pair[0]), value);
    }
}
