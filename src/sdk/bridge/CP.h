#pragma once
// Calls of static Java methods by class and name: first what comes back, then what is handed over.

#include <string>

namespace CP {

// Without such a method: "", false and -1.
std::string strArgVoid(const char* className, const char* method);
std::string strArgStr(const char* className, const char* method, const std::string& text);
bool boolArgStr(const char* className, const char* method, const std::string& text);
int intArgVoid(const char* className, const char* method);

void voidArgVoid(const char* className, const char* method);
void voidArgInt(const char* className, const char* method, int number);
void voidArgStr(const char* className, const char* method, const std::string& text);
void voidArgStrInt(const char* className, const char* method, const std::string& text, int number);
void voidArgStrStr(const char* className, const char* method, const std::string& first,
                   const std::string& second);
void voidArgStrStrInt(const char* className, const char* method, const std::string& first,
                      const std::string& second, int number);
void voidArgStrStrStr(const char* className, const char* method, const std::string& first,
                      const std::string& second, const std::string& third);

}  // namespace CP
