using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Security.Cryptography;

namespace Varno.AssetBuilder;

/// <summary>
/// One number for an assembly's classes, members, attributes and literals: all that layouts, templates and texts can know of it.
/// It stays the same when only the work of a method changes, unless that is asked for as well. A file's own hash changes with all that it refers to.
/// </summary>
internal static class CodeShape
{
    /// <summary>The assemblies that ask for assets by name.</summary>
    public static readonly string[] Programs = ["Game", "Battle", "Screens", "Content.Heroes", "Content.Bosses", "Content.Mobs"];

    public static string Of(string file, bool withWork)
    {
        using var program = new PEReader(File.OpenRead(file));
        MetadataReader code = program.GetMetadataReader();
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (TypeDefinition type in code.TypeDefinitions.Select(code.GetTypeDefinition))
        {
            if (IsMade(type.Name)) continue;
            Name(type.Namespace);
            Name(type.Name);
            hash.AppendData(BitConverter.GetBytes(type.BaseType.IsNil ? 0 : MetadataTokens.GetToken(type.BaseType)));
            Attributes(type.GetCustomAttributes());
            foreach (FieldDefinition field in type.GetFields().Select(code.GetFieldDefinition)) Member(field.Name, field.Signature, field.GetCustomAttributes());
            foreach (PropertyDefinition property in type.GetProperties().Select(code.GetPropertyDefinition)) Member(property.Name, property.Signature, property.GetCustomAttributes());
            foreach (MethodDefinition method in type.GetMethods().Select(code.GetMethodDefinition))
            {
                Member(method.Name, method.Signature, method.GetCustomAttributes());
                if (withWork && method.RelativeVirtualAddress != 0) hash.AppendData(program.GetMethodBody(method.RelativeVirtualAddress).GetILBytes()!);
            }
        }
        foreach (string literal in Literals(code)) Text(literal);
        return Convert.ToHexString(hash.GetHashAndReset());

        // Names that the compiler gives to parts of methods begin with an angle bracket.
        bool IsMade(StringHandle name) => !withWork && code.GetString(name).StartsWith('<');
        void Text(string text) => hash.AppendData(System.Text.Encoding.UTF8.GetBytes(text + "\n"));
        void Name(StringHandle name) => Text(code.GetString(name));
        void Member(StringHandle name, BlobHandle signature, CustomAttributeHandleCollection attributes)
        {
            if (IsMade(name)) return;
            Name(name);
            hash.AppendData(code.GetBlobBytes(signature));
            Attributes(attributes);
        }
        void Attributes(CustomAttributeHandleCollection attributes)
        {
            foreach (CustomAttribute a in attributes.Select(code.GetCustomAttribute)) hash.AppendData(code.GetBlobBytes(a.Value));
        }
    }

    /// <summary>All texts that the code of an assembly has in quotes.</summary>
    public static string[] Literals(string file)
    {
        using var program = new PEReader(File.OpenRead(file));
        return [.. Literals(program.GetMetadataReader())];
    }

    /// <summary>The texts that the code of an assembly hands to operations of that name, as their last value.</summary>
    public static IEnumerable<string> Given(string file, string operation)
    {
        const byte LoadText = 0x72, Call = 0x28, CallVirtual = 0x6F;
        const int Length = 5, TextToken = 0x70, MemberToken = 0x0A, Row = 0xFFFFFF;
        using var program = new PEReader(File.OpenRead(file));
        MetadataReader code = program.GetMetadataReader();
        foreach (MethodDefinition method in code.MethodDefinitions.Select(code.GetMethodDefinition).Where(method => method.RelativeVirtualAddress != 0))
        {
            byte[] work = program.GetMethodBody(method.RelativeVirtualAddress).GetILBytes()!;
            for (int at = 0; at + 2 * Length <= work.Length; at++)
            {
                if (work[at] != LoadText || work[at + Length] is not (Call or CallVirtual)) continue;
                int text = BitConverter.ToInt32(work, at + 1), called = BitConverter.ToInt32(work, at + Length + 1);
                if (text >> 24 == TextToken && called >> 24 == MemberToken && code.StringComparer.Equals(code.GetMemberReference(MetadataTokens.MemberReferenceHandle(called & Row)).Name, operation))
                    yield return code.GetUserString(MetadataTokens.UserStringHandle(text & Row));
            }
        }
    }

    private static IEnumerable<string> Literals(MetadataReader code)
    {
        for (UserStringHandle h = code.GetNextHandle(MetadataTokens.UserStringHandle(0)); !h.IsNil; h = code.GetNextHandle(h)) yield return code.GetUserString(h);
    }
}
