using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>What a stage's line says of one foe, word by word, whether he waits there or comes in a wave.</summary>
internal sealed class FoeWords
{
    /// <summary>Kinds of numbers that some foes know: the angle of a shot, letters that neighbours answer.</summary>
    private const int Angle = 2, Letters = 3;
    private const int MostLetters = 3;

    private readonly StageContext _stage;
    private readonly StageRoom _room;
    private readonly StageLine _line;
    private readonly Vector2 _place;
    private int _next;

    /// <param name="name">The word that names him.</param>
    /// <param name="from">The first that says more of him.</param>
    public FoeWords(StageContext stage, StageRoom room, StageLine line, int name, int from, (int X, int Y) at)
    {
        (_stage, _room, _line, _next, _place) = (stage, room, line, from, StageContext.Foot(at));
        StageFoe foe = stage.Names.Foe(line, name, stage.Plan);
        Who = new() { nID = foe.Group, nStickWall = (int)foe.Habits };
        while (_next < line.Count) Read(line[_next++]);
    }

    public EnemySpawnData Who { get; }
    /// <summary>Seconds until he comes again.</summary>
    public float? Again { get; private set; }
    /// <summary>Seconds until he comes for the first time, once a hero is near.</summary>
    public float? Late { get; private set; }
    public bool LooksRight { get; private set; }
    /// <summary>Only a fight can tell him this: he gets one of his own.</summary>
    public bool WantsFight => Who.nEventCtrlID != 0 || Who.nIntParam != 0 || Who.lsDlItm.Count > 0;

    private void Read(string word)
    {
        int at = _next - 1;
        switch (word)
        {
            case "right": LooksRight = true; break;
            case "falls": Who.nStickWall |= (int)StickWall.FallsIn; break;
            case "again": Again = Number() ?? 5; break;
            case "late": Late = Number() ?? 5; break;
            case "quietly": Who.nStickWall |= (int)StickWall.DiesQuietly; break;
            case "as": Who.nSCEID = (int)Needed(); break;
            case "with": Who.nIntParam = Needed(); break;
            case "aims": (Who.nStageCustomType, Who.nStageCustomParams) = (Angle, [(int)Needed(), 0, 0]); break;
            case "drops":
                int[] items = _stage.Names.Items(_line, _next);
                (Who.nStickWall, Who.lsDlItm, _next) = (Who.nStickWall | (int)StickWall.DropsItem, [.. items.SelectMany(item => new[] { item, 1 })], _next + 2 * items.Length - 1);
                break;
            case "on": Who.nStickWall |= (int)Surface(_line[_next++]); break;
            case "patrol":
                (Who.lsPatrolPath, Who.bIsLoop) = ([.. Places().Select(static place => new Vector3(place, 0))], true);
                if (Who.lsPatrolPath.Count == 0) throw _line.Fault(at, "a round needs letters of the picture");
                break;
            case "once": Who.bIsLoop = false; break;
            case "at": Who.nMoveSpeed = (int)(Needed() * 1000); break;
            case "sees": (Who.fAiRange, Who.fAiRangeY) = (Needed(), Number() ?? 0); break;
            case "around" when Places().ToArray() is [var middle]: (Who.fOffsetX, Who.fOffsetY) = (middle.X - _place.X, middle.Y - _place.Y); break;
            case "for":
                int[] calls = [.. Singles().Select(letter => _stage.IdOf(_room, letter))];
                if (calls.Length is 0 or > MostLetters) throw _line.Fault(at, "it stands there for one to three letters");
                Who.nEventCtrlID = calls[0];
                if (Who.nStageCustomType == 0) (Who.nStageCustomType, Who.nStageCustomParams) = (Letters, [.. calls, .. new int[MostLetters - calls.Length]]);
                break;
            default: throw _line.Fault(at, $"no foe understands \"{word}\"");
        }
    }

    private StickWall Surface(string name) => name switch
    {
        "ceiling" => StickWall.OnCeiling,
        "wall" => StickWall.OnLeftWall | StickWall.OnRightWall,
        _ => throw _line.Fault(_next - 1, "it is on a ceiling or on a wall"),
    };

    private float Needed() => _line.Get(_next++);
    private float? Number() => TextLine.TryNumber(_line[_next], out _) ? Needed() : null;

    /// <summary>The single letters that follow.</summary>
    private IEnumerable<char> Singles()
    {
        while (_line[_next] is [var letter])
        {
            _next++;
            yield return letter;
        }
    }

    private IEnumerable<Vector2> Places() =>
        Singles().Select(letter => _room.Find(letter) is { } at ? StageContext.Foot(at) : throw _line.Fault(_next - 1, $"{letter} is not in the picture"));
}
